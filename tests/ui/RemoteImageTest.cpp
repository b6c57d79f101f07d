/*
 * Follows a remote image through its states: loading, picture and retry. FakeDownloads takes the
 * place of the downloads behind ImageDownloads::current and holds each answer back until the test
 * gives it, so answers can come late or fail. Init and Retry have to begin their download at once,
 * since the test answers by index without running a frame.
 */
#include "engine/TestInterface.h"
#include "engine/render/Texture.h"
#include "ui/widgets/UIRemoteImage.h"
#include "ui/widgets/UITexture.h"

#include <gtest/gtest.h>

namespace {

// Answers when the test says so.
class FakeDownloads : public ImageDownloads {
public:
    using OnDone = std::function<void(std::shared_ptr<Texture>)>;
    struct Running : Download {
        OnDone onDone;
    };
    // Weak, so that the caller of Begin alone keeps a download alive. Once it lets go, Answer
    // finds nothing to call.
    std::vector<std::weak_ptr<Running>> begun;

    std::shared_ptr<Download> Begin(const std::string&, EncodingType, OnDone onDone) override {
        auto running = std::make_shared<Running>();
        running->onDone = std::move(onDone);
        begun.push_back(running);
        return running;
    }
    void Answer(size_t index, std::shared_ptr<Texture> picture) {
        if (const auto running = begun.at(index).lock()) running->onDone(std::move(picture));
    }
};

TEST(RemoteImage, OnlyTheLastAddressIsShown) {
    TestInterface game;
    const auto downloads = std::make_shared<FakeDownloads>();
    *ImageDownloads::current = downloads;
    SceneObject& object = game.root.AddChild("Image");
    auto& image = object.Add<UIRemoteImage>();
    image.texture = &object.AddChild("Picture").Add<UITexture>();
    image.loading = &TestInterface::Make(object, 10, 10);
    image.retry = &TestInterface::Make(object, 10, 10);
    // Names the parts that are active, in a fixed order, so that one comparison also proves the
    // others hidden.
    const auto shown = [&] {
        return std::string(image.loading->IsActive() ? "loading " : "") +
               (image.texture->IsActive() ? "picture " : "") + (image.retry->IsActive() ? "retry" : "");
    };
    const auto picture = std::make_shared<Texture>(Image(4, 4));
    std::string done;

    image.Init("");
    EXPECT_EQ(shown(), "loading ");
    EXPECT_TRUE(downloads->begun.empty());
    image.Init("https://a.example/1.png", [&] { done += "1"; });
    image.Init("https://a.example/2.png", [&] { done += "2"; });
    // The second Init has replaced this download, so its picture must neither be shown nor call
    // back.
    downloads->Answer(0, picture);
    EXPECT_EQ(shown(), "loading ");
    downloads->Answer(1, picture);
    EXPECT_EQ(shown(), "picture ");
    EXPECT_EQ(done, "2");
    EXPECT_EQ(image.texture->MainTexture(), picture);

    image.Retry();
    // A null picture is a failed download. Retry began it as the third one, hence index 2.
    downloads->Answer(2, nullptr);
    EXPECT_EQ(shown(), "retry");
    image.ChangeTexture(picture);
    EXPECT_EQ(shown(), "picture ");
    image.Init("file:///etc/passwd"); // addresses come from other players
    EXPECT_EQ(shown(), "retry");
    // Still three: the refused address never got as far as Begin.
    EXPECT_EQ(downloads->begun.size(), 3u);
}

} // namespace
