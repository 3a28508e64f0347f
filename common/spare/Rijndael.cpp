#include "common/spare/Rijndael.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace {

constexpr uint8_t doubled(uint8_t a) { return static_cast<uint8_t>(a << 1 ^ (a & 0x80 ? 0x1b : 0)); }

constexpr uint8_t product(uint8_t a, uint8_t b) {
    uint8_t sum = 0;
    for (; b; b >>= 1, a = doubled(a))
        sum ^= b & 1 ? a : 0;
    return sum;
}

struct Boxes {
    uint8_t forward[256] = {}, back[256] = {};
};

// Each byte's inverse, turned and mixed with itself.
constexpr Boxes makeBoxes() {
    Boxes boxes;
    uint8_t power = 1, inverse = 1;
    do {
        power = product(power, 3);
        inverse = product(inverse, 0xf6);
        uint8_t mixed = inverse;
        for (int turn = 1; turn < 5; ++turn)
            mixed ^= static_cast<uint8_t>(inverse << turn | inverse >> (8 - turn));
        boxes.forward[power] = mixed ^ 0x63;
    } while (power != 1);
    boxes.forward[0] = 0x63;
    for (int i = 0; i < 256; ++i)
        boxes.back[boxes.forward[i]] = static_cast<uint8_t>(i);
    return boxes;
}
constexpr Boxes kBoxes = makeBoxes();

// How far each row of a block moves; the widest one moves further.
int shiftOf(int row, size_t columns) { return row + (columns == 8 && row > 1); }

void shiftRows(uint8_t* block, size_t columns, bool back) {
    uint8_t moved[32];
    for (int row = 0; row < 4; ++row) {
        const size_t shift = static_cast<size_t>(shiftOf(row, columns));
        for (size_t column = 0; column < columns; ++column) {
            const size_t from = (column + (back ? columns - shift : shift)) % columns;
            moved[column * 4 + static_cast<size_t>(row)] = block[from * 4 + static_cast<size_t>(row)];
        }
    }
    std::copy_n(moved, columns * 4, block);
}

void mixColumns(uint8_t* block, size_t columns, const uint8_t (&factors)[4]) {
    for (size_t column = 0; column < columns; ++column) {
        uint8_t mixed[4] = {};
        for (size_t row = 0; row < 4; ++row) {
            for (size_t i = 0; i < 4; ++i)
                mixed[row] ^= product(block[column * 4 + i], factors[(i + 4 - row) % 4]);
        }
        std::copy_n(mixed, 4, block + column * 4);
    }
}

void mixIn(uint8_t* block, const uint8_t* other, size_t length) {
    for (size_t i = 0; i < length; ++i)
        block[i] ^= other[i];
}

bool isLength(size_t length) { return length == 16 || length == 24 || length == 32; }

uint8_t* bytesOf(std::string& text, size_t at = 0) { return reinterpret_cast<uint8_t*>(text.data()) + at; }

}  // namespace

void CRijndael::MakeKey(const std::string& key, const std::string& chain) {
    if (key.empty()) throw std::runtime_error("Empty key");
    if (!isLength(key.size())) throw std::runtime_error("Incorrect key length");
    if (!isLength(chain.size())) throw std::runtime_error("Incorrect block length");
    chain_ = chain;
    const size_t width = key.size() / 4, rounds = std::max(key.size(), chain.size()) / 4 + 6;
    std::vector<uint8_t> bytes(key.begin(), key.end());
    uint8_t constant = 1;
    while (bytes.size() < (rounds + 1) * chain.size()) {
        const size_t word = bytes.size() / 4;
        std::array<uint8_t, 4> next;
        std::copy_n(bytes.end() - 4, 4, next.begin());
        const bool isFirst = word % width == 0;
        if (isFirst) std::rotate(next.begin(), next.begin() + 1, next.end());
        if (isFirst || (width > 6 && word % width == 4)) {
            for (uint8_t& byte : next)
                byte = kBoxes.forward[byte];
        }
        if (isFirst) next[0] ^= std::exchange(constant, doubled(constant));
        for (size_t i = 0; i < 4; ++i)
            bytes.push_back(next[i] ^ bytes[(word - width) * 4 + i]);
    }
    rounds_.assign(rounds + 1, {});
    for (size_t round = 0; round <= rounds; ++round)
        std::copy_n(bytes.begin() + static_cast<ptrdiff_t>(round * chain.size()), chain.size(),
                    rounds_[round].begin());
}

void CRijndael::EncryptBlock(uint8_t* block) const {
    const size_t length = chain_.size();
    mixIn(block, rounds_[0].data(), length);
    for (size_t round = 1; round < rounds_.size(); ++round) {
        for (size_t i = 0; i < length; ++i)
            block[i] = kBoxes.forward[block[i]];
        shiftRows(block, length / 4, false);
        if (round + 1 < rounds_.size()) mixColumns(block, length / 4, {2, 3, 1, 1});
        mixIn(block, rounds_[round].data(), length);
    }
}

void CRijndael::DecryptBlock(uint8_t* block) const {
    const size_t length = chain_.size();
    for (size_t round = rounds_.size() - 1; round > 0; --round) {
        mixIn(block, rounds_[round].data(), length);
        if (round + 1 < rounds_.size()) mixColumns(block, length / 4, {14, 11, 13, 9});
        shiftRows(block, length / 4, true);
        for (size_t i = 0; i < length; ++i)
            block[i] = kBoxes.back[block[i]];
    }
    mixIn(block, rounds_[0].data(), length);
}

void CRijndael::check(const std::string& data) const {
    if (rounds_.empty()) throw std::runtime_error("Object not Initialized");
    if (data.empty() || data.size() % chain_.size() != 0)
        throw std::runtime_error("Data not multiple of Block Size");
}

std::string CRijndael::run(const std::string& data, Mode mode, bool decrypts) const {
    check(data);
    std::string result = data, chain = chain_;
    const size_t length = chain.size();
    for (size_t at = 0; at < data.size(); at += length) {
        uint8_t* block = bytesOf(result, at);
        if (mode == CFB) {
            EncryptBlock(bytesOf(chain));
            mixIn(block, bytesOf(chain), length);
        } else if (decrypts) {
            DecryptBlock(block);
            if (mode == CBC) mixIn(block, bytesOf(chain), length);
        } else {
            if (mode == CBC) mixIn(block, bytesOf(chain), length);
            EncryptBlock(block);
        }
        chain = (decrypts ? data : result).substr(at, length);
    }
    return result;
}
