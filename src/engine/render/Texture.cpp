#include "engine/render/Texture.h"

#include "base/Log.h"
#include "engine/core/Application.h"
#include "engine/render/Gl.h"
#include "engine/render/LoadedTextures.h"
#include "engine/render/PicturesAhead.h"

#include <algorithm>
#include <cassert>
#include <future>
#include <map>

namespace {

std::map<std::pair<Files::Path, Texture::Options>, std::weak_ptr<Texture>> loaded;

std::map<Files::Path, std::future<std::optional<Image>>> ahead;

std::optional<Image> ReadPicture(const Files::Path& path) {
    if (auto begun = ahead.extract(path))
        if (std::optional<Image> image = begun.mapped().get()) return image;
    std::string error;
    const std::optional<Bytes> bytes = Files::Read(path, &error);
    std::optional<Image> image = bytes ? Image::Decode(*bytes) : std::nullopt;
    if (!image)
        Log::Error("The picture " + path.string() + " does not read: " + (bytes ? "no PNG or JPEG" : error));
    return image;
}

// Holds its pixels only until the graphics card has them; a new card gets them from the file again.
class FileTexture : public Texture {
public:
    FileTexture(Files::Path path, Image read, Options options)
        : Texture(read.width, read.height, options), path(std::move(path)), pixels(std::move(read)) {}

    void Bind(int unit) override {
        gl::ActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
        if (!name) Fill();
        gl::BindTexture(GL_TEXTURE_2D, name);
    }

private:
    void Fill() {
        if (!pixels) pixels = ReadPicture(path);
        const bool isSame = pixels && pixels->width == width && pixels->height == height;
        Create(isSame ? pixels->pixels.data() : nullptr);
        if (options.mipmaps) gl::GenerateMipmap(GL_TEXTURE_2D);
        pixels.reset();
    }

    const Files::Path path;
    std::optional<Image> pixels;
};

} // namespace

std::vector<std::shared_ptr<Texture>> LoadedTextures() {
    std::vector<std::shared_ptr<Texture>> used;
    for (const auto& [file, texture] : loaded)
        if (auto inUse = texture.lock()) used.push_back(std::move(inUse));
    return used;
}

void DecodeAhead(const std::vector<Files::Path>& pictures) {
    for (const Files::Path& path : pictures)
        ahead[path] = std::async(std::launch::async, [path] {
            const std::optional<Bytes> bytes = Files::Read(path);
            return bytes ? Image::Decode(*bytes) : std::nullopt;
        });
}

Texture::Texture(Image image, Options options)
    : options(options), width(image.width), height(image.height), image(std::move(image)) {}

Texture::~Texture() {
    if (name) gl::DeleteTextures(1, name.Address());
}

std::shared_ptr<Texture> Texture::Load(const std::string& file, Options options) {
    const Files::Path path = Application::AssetPath(file);
    std::weak_ptr<Texture>& known = loaded[{path, options}];
    if (auto texture = known.lock()) return texture;
    std::optional<Image> image = ReadPicture(path);
    if (!image) return nullptr;
    auto texture = std::make_shared<FileTexture>(path, std::move(*image), options);
    known = texture;
    return texture;
}

const std::shared_ptr<Texture>& Texture::White() {
    static const auto white = std::make_shared<Texture>(Image(1, 1, {255, 255, 255, 255}));
    return white;
}

const std::shared_ptr<Texture>& Texture::Clear() {
    static const auto clear = std::make_shared<Texture>(Image(1, 1));
    return clear;
}

void Texture::Write(int x, int y, const Image& part) {
    assert(!image.pixels.empty());
    const int left = std::max(0, -x), right = std::min(part.width, width - x);
    const int from = std::max(0, -y), to = std::min(part.height, height - y);
    if (left >= right || from >= to) return;
    for (int row = from; row < to; row++)
        std::copy_n(&part.pixels[static_cast<size_t>(row) * part.width + left], right - left,
                    &image.At(x + left, y + row));
    const bool unchanged = changedFrom == changedTo;
    changedFrom = unchanged ? y + from : std::min(changedFrom, y + from);
    changedTo = unchanged ? y + to : std::max(changedTo, y + to);
}

void Texture::Create(const void* pixels) {
    gl::GenTextures(1, name.Reset());
    gl::BindTexture(GL_TEXTURE_2D, name);
    gl::PixelStorei(GL_UNPACK_ALIGNMENT, 4);
    const auto set = [](GLenum parameter, GLint value) {
        gl::TexParameteri(GL_TEXTURE_2D, parameter, value);
    };
    const GLint plain = options.smooth ? GL_LINEAR : GL_NEAREST;
    set(GL_TEXTURE_MIN_FILTER, options.mipmaps ? GL_LINEAR_MIPMAP_LINEAR : plain);
    set(GL_TEXTURE_MAG_FILTER, plain);
    set(GL_TEXTURE_WRAP_S, options.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    set(GL_TEXTURE_WRAP_T, options.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    // Last: by the filter the driver knows whether to keep room for smaller pictures.
    gl::TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

void Texture::Upload() {
    if (!name) {
        Create(image.pixels.data());
    } else if (changedFrom < changedTo) {
        gl::TexSubImage2D(GL_TEXTURE_2D, 0, 0, changedFrom, width, changedTo - changedFrom, GL_RGBA,
                          GL_UNSIGNED_BYTE, &image.At(0, changedFrom));
    } else {
        return;
    }
    if (options.mipmaps) gl::GenerateMipmap(GL_TEXTURE_2D);
    changedFrom = changedTo = 0;
}

void Texture::Bind(int unit) {
    gl::ActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    gl::BindTexture(GL_TEXTURE_2D, name);
    Upload();
}
