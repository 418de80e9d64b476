namespace Server.Tools;

/// <remarks>Derives encryption keys and command offsets. Client and server compute the same values from the numbers that the server
/// sends.</remarks>
public static partial class DataHelper
{
    private const int KeyStepsModulus = 23;
    private const int MinKeySteps = 5;

    /// <summary>Keeps shifted command IDs below 65,536, for a base of up to <see cref="MaxOffsetBase"/>.</summary>
    private const uint OffsetModulus = 16_381;

    public const ushort MaxOffsetBase = 16_384;

    private static readonly Mixer KeyMixer = new(0x6D2B79F5, 0x0003FFFF, 41_957, 13, 0x0000FFFF, 30_323, 17);
    private static readonly Mixer OffsetMixer = new(0x2C9277B5, 0x0000FFFF, 50_021, 16, 0x0001FFFF, 28_411, 15);

    /// <summary>The encryption key until the server sends another one.</summary>
    public static byte SortKey { get; } = SumOfBytes(0x4B1D93A6);

    /// <returns>The key. It is never 0, because that would not encrypt anything.</returns>
    public static byte GenerateEncpyptKey(ushort number)
    {
        var value = KeyMixer.Mix(number, number % KeyStepsModulus + MinKeySteps);
        while (value != 0 && (byte)value == 0) value >>= 3;
        return value == 0 ? SortKey : (byte)value;
    }

    public static ushort GenerateOffsetKey(ushort random, ushort lowest)
    {
        var value = OffsetMixer.Mix((uint)random << 16 | lowest, random % KeyStepsModulus + MinKeySteps);
        while (value != 0 && value % OffsetModulus == 0) value >>= 3;
        return value == 0 ? (ushort)0 : (ushort)(value % OffsetModulus + lowest);
    }

    private static byte SumOfBytes(uint number) =>
        (byte)(number + (number >> 8) + (number >> 16) + (number >> 24));

    /// <summary>A simple pseudo-random number generator with two state words.</summary>
    private readonly record struct Mixer(
        uint Seed,
        uint FirstMask, uint FirstFactor, int FirstShift,
        uint SecondMask, uint SecondFactor, int SecondShift)
    {
        public uint Mix(uint number, int steps)
        {
            var first = Seed;
            var second = number;
            for (; steps > 0; steps--)
            {
                first = (first & FirstMask) * FirstFactor + (second >> FirstShift);
                second = (second & SecondMask) * SecondFactor + (first >> SecondShift);
            }
            return second + (first << 16);
        }
    }
}
