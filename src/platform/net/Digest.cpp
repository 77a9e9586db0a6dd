#include "platform/net/Digest.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <fstream>
#include <memory>
#include <span>
#include <stdexcept>
#include <vector>

namespace {
std::string Hex(std::span<const unsigned char> bytes) {
    constexpr std::string_view Digits = "0123456789abcdef";
    std::string text;
    for (unsigned char byte : bytes) text += {Digits[byte >> 4], Digits[byte & 15]};
    return text;
}

// Computes a checksum from data that arrives in parts, so that large files needn't fit into memory.
class Digest {
  public:
    explicit Digest(const EVP_MD* algorithm) : context(EVP_MD_CTX_new(), EVP_MD_CTX_free) {
        if (!context || !EVP_DigestInit_ex(context.get(), algorithm, nullptr))
            throw std::runtime_error("OpenSSL does not support this digest algorithm");
    }
    void Add(std::string_view data) { EVP_DigestUpdate(context.get(), data.data(), data.size()); }
    std::string Finish() {  // returns the checksum in hexadecimal
        std::array<unsigned char, EVP_MAX_MD_SIZE> bytes;
        unsigned size = 0;
        EVP_DigestFinal_ex(context.get(), bytes.data(), &size);
        return Hex({bytes.data(), size});
    }

  private:
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> context;
};

std::string DigestOf(const EVP_MD* algorithm, std::string_view data) {
    Digest digest(algorithm);
    digest.Add(data);
    return digest.Finish();
}
}

std::string Md5(std::string_view data) { return DigestOf(EVP_md5(), data); }
std::string Sha256(std::string_view data) { return DigestOf(EVP_sha256(), data); }
std::string Sha256OfFile(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) return "";
    Digest digest(EVP_sha256());
    std::vector<char> buffer(1 << 16);
    // The last read fails, because the file ends, but may still have filled a part of the buffer.
    while (in) {
        in.read(buffer.data(), static_cast<std::streamsize>(buffer.size()));
        digest.Add({buffer.data(), static_cast<size_t>(in.gcount())});
    }
    return in.bad() ? "" : digest.Finish();
}

std::string NewUuid() {
    std::array<unsigned char, 16> bytes;
    if (RAND_bytes(bytes.data(), bytes.size()) != 1)
        throw std::runtime_error("cannot get random numbers from the system");
    bytes[6] = 0x40 | (bytes[6] & 0x0f);  // version 4
    bytes[8] = 0x80 | (bytes[8] & 0x3f);  // the variant that RFC 9562 defines
    std::string text = Hex(bytes);
    for (size_t position : {8, 13, 18, 23}) text.insert(position, 1, '-');
    return text;
}
