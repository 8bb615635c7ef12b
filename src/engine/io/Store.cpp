/*
 * Keeps each value in a file of its own, encrypted with one random key that is created when first
 * needed. set() and get() both fetch that key from its file for each call and run the bytes
 * through a Cipher, which also ties them to their name. set() calls get() first and leaves an
 * equal value as it is. A missing file, a short one and one whose tag does not fit all read as no
 * value.
 */
#include "engine/io/Store.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <memory>

namespace fs = std::filesystem;

namespace engine {
namespace {

constexpr size_t keySize = 32, nonceSize = 12, tagSize = 16;

// Made on first use, readable by its owner alone. A key that is there but cannot be read now is not replaced.
std::optional<Bytes> installationKey(const Path& path)
{
    auto key = files::read(path);
    // A key of the right size is used. A file that exists but gives no bytes ends in failure,
    // because a new key would make all stored values unreadable. A file of another size, such as
    // an empty one left when the steps below were cut short, gets a new key.
    if (key ? key->size() == keySize : files::exists(path)) return key;
    key.emplace(keySize);
    std::error_code error;
    // The file is first made empty, then closed to others, and only then filled, so the key never
    // lies in a file with wider rights.
    if (RAND_bytes(key->data(), int(keySize)) != 1 || !files::write(path, {})) return {};
    fs::permissions(path.full(), fs::perms::owner_read | fs::perms::owner_write, error);
    std::ofstream file(path.full(), std::ios::binary);
    file.write(reinterpret_cast<const char*>(key->data()), keySize);
    file.close();
    if (error || !file || !files::flush(path)) return {};
    return key;
}

// AES-256-GCM, bound to the name it is kept under. Throws what the library refuses.
class Cipher {
public:
    Cipher(bool encrypt, const Bytes& key, const uint8_t* nonce, std::string_view name) : context_(EVP_CIPHER_CTX_new())
    {
        check(EVP_CipherInit_ex(context_.get(), EVP_aes_256_gcm(), nullptr, key.data(), nonce, encrypt));
        // Without an output the bytes are not encrypted but count towards the tag. A file that is
        // moved to another name therefore fails in finish().
        update(nullptr, asBytes(name));
    }
    void update(uint8_t* out, std::span<const uint8_t> in)
    {
        int size = 0;
        check(EVP_CipherUpdate(context_.get(), out, &size, in.data(), int(in.size())));
    }
    // When decrypting, this is where the tag is compared, so false means that the bytes, the name
    // or the key do not fit. GCM leaves no bytes over, and `rest` stays unused.
    bool finish()
    {
        uint8_t rest[16];
        int size = 0;
        return EVP_CipherFinal_ex(context_.get(), rest, &size) == 1;
    }
    // The order differs by direction: encrypting has a tag to fetch only after finish(),
    // decrypting must be given it before.
    void tag(int operation, uint8_t* tag) { check(EVP_CIPHER_CTX_ctrl(context_.get(), operation, tagSize, tag)); }

private:
    static void check(int result)
    {
        if (result != 1) throw std::runtime_error("encryption failed");
    }
    struct Free {
        void operator()(EVP_CIPHER_CTX* context) const { EVP_CIPHER_CTX_free(context); }
    };
    std::unique_ptr<EVP_CIPHER_CTX, Free> context_;
};

}  // namespace

Store::Store(Path folder, Path keyFile) : folder_(std::move(folder)), keyFile_(std::move(keyFile)) {}

// A file holds the nonce, the tag and the encrypted value.
bool Store::set(std::string_view name, std::span<const uint8_t> value)
{
    const Path path = folder_ / name;
    auto key = installationKey(keyFile_);
    // A refused name also ends here, as the joined path then keeps the name of the folder.
    if (!key || path.name() == folder_.name()) return false;  // "" would replace the folder
    const auto kept = get(name);
    if (kept && std::ranges::equal(*kept, value)) return true;  // the disk would take its time
    Bytes file(nonceSize + tagSize + value.size());
    // Each write draws a new nonce, since GCM loses its protection when one is used twice with the
    // same key.
    if (RAND_bytes(file.data(), nonceSize) != 1) return false;
    Cipher cipher(true, *key, file.data(), name);
    cipher.update(file.data() + nonceSize + tagSize, value);
    if (!cipher.finish()) return false;
    cipher.tag(EVP_CTRL_GCM_GET_TAG, file.data() + nonceSize);
    return files::write(path, file);
}

std::optional<Bytes> Store::get(std::string_view name) const
{
    auto file = files::read(folder_ / name);
    if (!file || file->size() < nonceSize + tagSize) return {};
    auto key = installationKey(keyFile_);
    if (!key) return {};
    Bytes value(file->size() - nonceSize - tagSize);
    Cipher cipher(false, *key, file->data(), name);
    cipher.tag(EVP_CTRL_GCM_SET_TAG, file->data() + nonceSize);
    // These bytes are not yet verified and must not leave this function before finish() has
    // agreed.
    cipher.update(value.data(), std::span(*file).subspan(nonceSize + tagSize));
    if (!cipher.finish()) return {};
    return value;
}

void Store::remove(std::string_view name)
{
    const Path path = folder_ / name;
    if (path.name() != folder_.name()) files::remove(path);
}
void Store::clear() { files::remove(folder_); }

}  // namespace engine
