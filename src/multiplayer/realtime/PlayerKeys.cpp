#include "multiplayer/realtime/PlayerKeys.h"

#include "engine/text/Codes.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <cstring>

namespace {

constexpr size_t keySize = 32, nonceSize = 12, tagSize = 16;

// The lane, and which message of the sender it is.
using Nonce = std::array<uint8_t, nonceSize>;
Nonce NonceOf(PlayerKeys::Lane lane, uint64_t number) {
    Nonce nonce{static_cast<uint8_t>(lane)};
    for (size_t i = 0; i < 8; i++)
        nonce[4 + i] = static_cast<uint8_t>(number >> 8 * i);
    return nonce;
}

struct Cipher {
    EVP_CIPHER_CTX* context = EVP_CIPHER_CTX_new();
    ~Cipher() { EVP_CIPHER_CTX_free(context); }
};

} // namespace

struct PlayerKeys::Private {
    EVP_PKEY* key = EVP_PKEY_Q_keygen(nullptr, nullptr, "X25519");
    ~Private() { EVP_PKEY_free(key); }
};

PlayerKeys::PlayerKeys() : own(std::make_unique<Private>()), publicKey(keySize) {
    size_t size = keySize;
    EVP_PKEY_get_raw_public_key(own->key, publicKey.data(), &size);
}

PlayerKeys::~PlayerKeys() = default;

// The secret of both, mixed with who sends to whom, so that no message can be turned back on its sender.
const PlayerKeys::Key& PlayerKeys::KeyOf(const Bytes& sender, const Bytes& receiver) {
    Bytes pair = sender;
    pair.insert(pair.end(), receiver.begin(), receiver.end());
    const auto [known, isNew] = keys.try_emplace(pair);
    if (!isNew) return known->second;
    const Bytes& other = sender == publicKey ? receiver : sender;
    Bytes secret(keySize);
    size_t size = secret.size();
    EVP_PKEY* peer = EVP_PKEY_new_raw_public_key(EVP_PKEY_X25519, nullptr, other.data(), other.size());
    EVP_PKEY_CTX* exchange = EVP_PKEY_CTX_new(own->key, nullptr);
    const bool isAgreed = peer && EVP_PKEY_derive_init(exchange) == 1 &&
                          EVP_PKEY_derive_set_peer(exchange, peer) == 1 &&
                          EVP_PKEY_derive(exchange, secret.data(), &size) == 1;
    EVP_PKEY_CTX_free(exchange);
    EVP_PKEY_free(peer);
    // A key that is none agrees with nobody.
    if (!isAgreed) RAND_bytes(secret.data(), static_cast<int>(secret.size()));
    secret.insert(secret.end(), pair.begin(), pair.end());
    known->second = Sha256(secret);
    return known->second;
}

Bytes PlayerKeys::Seal(const Bytes& receiver, Lane lane, std::span<const uint8_t> message) {
    const Nonce nonce = NonceOf(lane, ++sent);
    Bytes sealed(nonceSize + message.size() + tagSize);
    std::memcpy(sealed.data(), nonce.data(), nonceSize);
    uint8_t* text = sealed.data() + nonceSize;
    const Cipher cipher;
    int size = 0;
    EVP_EncryptInit_ex(cipher.context, EVP_chacha20_poly1305(), nullptr, KeyOf(publicKey, receiver).data(),
                       nonce.data());
    EVP_EncryptUpdate(cipher.context, text, &size, message.data(), static_cast<int>(message.size()));
    EVP_EncryptFinal_ex(cipher.context, text + size, &size);
    EVP_CIPHER_CTX_ctrl(cipher.context, EVP_CTRL_AEAD_GET_TAG, tagSize, text + message.size());
    return sealed;
}

std::optional<Bytes> PlayerKeys::Open(const Bytes& sender, std::span<const uint8_t> sealed) {
    if (sealed.size() < nonceSize + tagSize) return std::nullopt;
    const auto lane = static_cast<Lane>(sealed[0]);
    uint64_t number = 0;
    for (size_t i = 0; i < 8; i++)
        number |= uint64_t{sealed[4 + i]} << 8 * i;
    uint64_t& newest = received[{sender, lane}];
    if (number <= newest) return std::nullopt;

    const auto text = sealed.subspan(nonceSize, sealed.size() - nonceSize - tagSize);
    Bytes tag(sealed.end() - tagSize, sealed.end());
    Bytes message(text.size());
    const Cipher cipher;
    int size = 0;
    EVP_DecryptInit_ex(cipher.context, EVP_chacha20_poly1305(), nullptr, KeyOf(sender, publicKey).data(),
                       sealed.data());
    EVP_DecryptUpdate(cipher.context, message.data(), &size, text.data(), static_cast<int>(text.size()));
    EVP_CIPHER_CTX_ctrl(cipher.context, EVP_CTRL_AEAD_SET_TAG, tagSize, tag.data());
    if (EVP_DecryptFinal_ex(cipher.context, message.data() + size, &size) != 1) return std::nullopt;
    newest = number;
    return message;
}
