#include "SoundRecipe.h"

#include "engine/types/Failure.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>

namespace contentpack {

namespace {

/// The encoder's parts, which must be cleared in this order.
struct Encoder {
    explicit Encoder(const SoundSamples& samples)
    {
        constexpr float Quality = 0.4f;
        vorbis_info_init(&info);
        if (vorbis_encode_init_vbr(&info, samples.channels, samples.rate, Quality) != 0) {
            vorbis_info_clear(&info);
            throw engine::InvalidOperation("The sound cannot be encoded");
        }
        vorbis_comment_init(&comment);
        vorbis_analysis_init(&state, &info);
        vorbis_block_init(&state, &block);
        ogg_stream_init(&stream, 1); // always the same number, so that equal sounds give equal files
    }
    ~Encoder()
    {
        ogg_stream_clear(&stream);
        vorbis_block_clear(&block);
        vorbis_dsp_clear(&state);
        vorbis_comment_clear(&comment);
        vorbis_info_clear(&info);
    }
    Encoder(const Encoder&) = delete;
    Encoder& operator=(const Encoder&) = delete;

    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state state;
    vorbis_block block;
    ogg_stream_state stream;
};

void Append(std::vector<std::uint8_t>& file, const ogg_page& page)
{
    file.insert(file.end(), page.header, page.header + page.header_len);
    file.insert(file.end(), page.body, page.body + page.body_len);
}

} // namespace

std::vector<std::uint8_t> EncodeOgg(const SoundSamples& samples)
{
    Encoder encoder(samples);
    std::vector<std::uint8_t> file;
    ogg_page page;

    ogg_packet headers[3];
    vorbis_analysis_headerout(&encoder.state, &encoder.comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers) {
        ogg_stream_packetin(&encoder.stream, &header);
    }
    while (ogg_stream_flush(&encoder.stream, &page) != 0) {
        Append(file, page);
    }

    constexpr std::size_t ChunkLength = 4096;
    for (std::size_t start = 0;; start += ChunkLength) {
        const std::size_t count = start < samples.Frames() ? std::min(ChunkLength, samples.Frames() - start) : 0;
        if (count > 0) {
            float** buffer = vorbis_analysis_buffer(&encoder.state, static_cast<int>(count));
            for (std::size_t i = 0; i < count * samples.channels; ++i) {
                buffer[i % samples.channels][i / samples.channels] = samples.data[start * samples.channels + i];
            }
        }
        vorbis_analysis_wrote(&encoder.state, static_cast<int>(count)); // 0 ends the sound
        while (vorbis_analysis_blockout(&encoder.state, &encoder.block) == 1) {
            vorbis_analysis(&encoder.block, nullptr);
            vorbis_bitrate_addblock(&encoder.block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&encoder.state, &packet) != 0) {
                ogg_stream_packetin(&encoder.stream, &packet);
                while (ogg_stream_pageout(&encoder.stream, &page) != 0) {
                    Append(file, page);
                }
            }
        }
        if (count == 0) {
            break;
        }
    }
    while (ogg_stream_flush(&encoder.stream, &page) != 0) {
        Append(file, page);
    }
    return file;
}

} // namespace contentpack
