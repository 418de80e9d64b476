namespace Dawnmere.Engine;

/// <summary>Reads WAV and Ogg Vorbis files.</summary>
internal static class AudioDecoder
{
    public static AudioClip? Decode(byte[] file, string path)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        if (file.AsSpan().StartsWith("OggS"u8))
        {
            using var reader = new NVorbis.VorbisReader(new MemoryStream(file), closeOnDispose: true);
            var samples = new float[reader.TotalSamples * reader.Channels];
            var filled = 0;
            while (filled < samples.Length && reader.ReadSamples(samples, filled, samples.Length - filled) is > 0 and var read)
                filled += read;
            return new AudioClip(name, samples, reader.Channels, reader.SampleRate);
        }
        return DecodeWav(file, path, name);
    }

    private static AudioClip? DecodeWav(ReadOnlySpan<byte> file, string path, string name)
    {
        if (file.Length < 12 || !file.StartsWith("RIFF"u8) || !file[8..].StartsWith("WAVE"u8))
            return Refuse(path, "neither WAV nor Ogg Vorbis");
        int channels = 0, frequency = 0, bits = 0;
        for (var at = 12; at + 8 <= file.Length;)
        {
            var size = BitConverter.ToInt32(file[(at + 4)..]);
            var body = file[(at + 8)..];
            if (size < 0 || size > body.Length)
                size = body.Length;
            body = body[..size];
            if (file[at..].StartsWith("fmt "u8) && size >= 16)
            {
                if (BitConverter.ToInt16(body) != 1)
                    return Refuse(path, "only plain PCM is read");
                (channels, frequency, bits) = (BitConverter.ToInt16(body[2..]), BitConverter.ToInt32(body[4..]), BitConverter.ToInt16(body[14..]));
            }
            else if (file[at..].StartsWith("data"u8))
            {
                if (bits != 16 || channels < 1)
                    return Refuse(path, "only 16 bits a sample are read");
                var samples = new float[size / 2];
                for (var i = 0; i < samples.Length; i++)
                    samples[i] = BitConverter.ToInt16(body[(i * 2)..]) / 32768f;
                return new AudioClip(name, samples, channels, frequency);
            }
            at += 8 + size + (size & 1);
        }
        return Refuse(path, "it has no sound in it");
    }

    private static AudioClip? Refuse(string path, string why)
    {
        EngineLog.Error($"{path}: the sound cannot be read: {why}");
        return null;
    }
}
