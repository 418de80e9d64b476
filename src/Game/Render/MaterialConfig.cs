using System.Globalization;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>One of the looks that forged equipment, mounts and monsters can have over their own: polish, a double shine, or a rim of light.</summary>
[Table("shaders", "MaterialConfig", MayBeEmpty = true)]
public sealed class MaterialConfig : XmlRow
{
    [Column] public int ID;

    // Polish, with a light that sweeps over it when it has a power.
    [Column(DefaultNumber = 0)] public float reflStrength;
    [Column(DefaultNumber = 0)] public float specPow1;
    [Column(DefaultNumber = 0)] public float timeScale1;
    [Column("specIntensity1")] public float specIntensity = 1;

    // A rim of light, with an inner one when it has a strength.
    [Column(DefaultNumber = 0)] public float rimPow1;
    [Column(DefaultNumber = 0)] public float rimPow2;

    // The double shine.
    [Column("OBSpecPow", DefaultNumber = 0)] public float obSpecPow;
    [Column(DefaultNumber = 0)] public float specSpeed;

    /// <summary>Colours as "red green blue", each up to 255.</summary>
    [Column(IsReadByRow = true)] public int[] rimColor1 = [0, 0, 0], rimColor2 = [0, 0, 0], baseColor = [1, 1, 1], reflColor = [0, 0, 0],
        specColor = [0, 0, 0];

    public Color RimColor1 { get; private set; }
    public Color RimColor2 { get; private set; }
    public Color BaseColor { get; private set; }
    public Color ReflColor { get; private set; }
    public Color SpecColor { get; private set; }

    public void BuildFrom(XElement element) => CopyFrom(element);

    /// <summary>Makes the colours of the numbers: again for a row whose numbers were changed.</summary>
    public void ResolveColor() =>
        (RimColor1, RimColor2, BaseColor, ReflColor, SpecColor) = (ToColor(rimColor1), ToColor(rimColor2), ToColor(baseColor),
            ToColor(reflColor), ToColor(specColor));

    protected override void Complete(XElement element)
    {
        Read("rimColor1", ref rimColor1);
        Read("rimColor2", ref rimColor2);
        Read("baseColor", ref baseColor);
        Read("reflColor", ref reflColor);
        Read("specColor", ref specColor);
        ResolveColor();

        void Read(string name, ref int[] colour)
        {
            if (element.GetAttributeStr(name).Split(' ') is { Length: 3 } parts)
                colour = Array.ConvertAll(parts, ConvertExt.SafeConvertToInt32);
        }
    }

    private static Color ToColor(int[] parts) => new((byte)parts[0] / 255f, (byte)parts[1] / 255f, (byte)parts[2] / 255f, 0);
}
