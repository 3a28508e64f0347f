/*
 * Turns a block of float samples into a complete MP3 in memory with LAME. The settings must be
 * fixed by lame_init_params() before encoding; then come the body, the flush of what the encoder
 * still holds back, and last the tag frame, written over the start of the result.
 */
#include "Mp3.h"

#include <lame/lame.h>

#include <memory>
#include <stdexcept>

namespace sample {

std::string encodeMp3(const std::vector<float>& samples, int channels, int sampleRate, int kilobits) {
    const std::unique_ptr<lame_global_flags, int (*)(lame_t)> lame(lame_init(), lame_close);
    lame_set_in_samplerate(lame.get(), sampleRate);
    lame_set_out_samplerate(lame.get(), sampleRate);
    lame_set_num_channels(lame.get(), channels);
    lame_set_mode(lame.get(), channels == 1 ? MONO : JOINT_STEREO);
    lame_set_brate(lame.get(), kilobits);
    lame_set_quality(lame.get(), 7);
    if (lame_init_params(lame.get()) < 0) throw std::runtime_error("the MP3 encoder refuses its settings");

    // Room for the worst case: a quarter more bytes than there are values, plus a reserve for the
    // flush. 44100 values give 55125 + 16384 = 71509 bytes.
    std::string file(samples.size() * 5 / 4 + 16384, '\0');
    auto* bytes = reinterpret_cast<unsigned char*>(file.data());
    const int room = static_cast<int>(file.size());
    // The encoder counts per channel: 88200 interleaved values of two channels are 44100.
    const int count = static_cast<int>(samples.size()) / channels;
    const int body =
        channels == 1
            ? lame_encode_buffer_ieee_float(lame.get(), samples.data(), samples.data(), count, bytes, room)
            : lame_encode_buffer_interleaved_ieee_float(lame.get(), samples.data(), count, bytes, room);
    if (body < 0) throw std::runtime_error("the MP3 encoder failed");
    const int rest = lame_encode_flush(lame.get(), bytes + body, room - body);
    if (rest < 0) throw std::runtime_error("the MP3 encoder failed at the end");
    file.resize(static_cast<size_t>(body + rest));
    // The first frame tells how much silence the encoder added at both ends; it is known only now.
    lame_get_lametag_frame(lame.get(), reinterpret_cast<unsigned char*>(file.data()), file.size());
    return file;
}

}  // namespace sample
