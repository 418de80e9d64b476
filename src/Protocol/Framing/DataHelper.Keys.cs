namespace Server.Tools;

/// <remarks>The keys of a connection. Both ends work them out alike from the numbers that the server sends.</remarks>
public static partial class DataHelper
{
    private const int KeyStepsModulus = 23;
    private const int MinKeySteps = 5;

    /// <summary>Keeps every command id below 65,536, for a base of up to <see cref="MaxOffsetBase"/>.</summary>
    private const uint OffsetModulus = 16_381;

    public const ushort MaxOffsetBase = 16_384;

    private static readonly Mixer KeyMixer = new(0x6D2B79F5, 0x0003FFFF, 41_957, 13, 0x0000FFFF, 30_323, 17);
    private static readonly Mixer OffsetMixer = new(0x2C9277B5, 0x0000FFFF, 50_021, 16, 0x0001FFFF, 28_411, 15);

    /// <summary>What packets are scrambled with until the server sends another number.</summary>
    public static byte SortKey { get; } = SumOfBytes(0x4B1D93A6);

    /// <returns>Never 0, which would leave packets as they are.</returns>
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

    /// <summary>Two words that stir each other, step by step.</summary>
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
