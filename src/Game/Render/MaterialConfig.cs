using System.Globalization;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>A special material look for upgraded equipment, mounts and monsters: reflection, double specular light, or rim light.</summary>
[Table("shaders", "MaterialConfig", MayBeEmpty = true)]
public sealed class MaterialConfig : XmlRow
{
    [Column] public int ID;

    // Reflection, with a moving highlight if specPow1 is above 0.
    [Column(DefaultNumber = 0)] public float reflStrength;
    [Column(DefaultNumber = 0)] public float specPow1;
    [Column(DefaultNumber = 0)] public float timeScale1;
    [Column("specIntensity1")] public float specIntensity = 1;

    // Rim light, with an inner one if rimPow2 is above 0.
    [Column(DefaultNumber = 0)] public float rimPow1;
    [Column(DefaultNumber = 0)] public float rimPow2;

    // Double specular light.
    [Column("OBSpecPow", DefaultNumber = 0)] public float obSpecPow;
    [Column(DefaultNumber = 0)] public float specSpeed;

    /// <summary>Colours as "red green blue", from 0 to 255.</summary>
    [Column(IsReadByRow = true)]
    public int[] rimColor1 = [0, 0, 0], rimColor2 = [0, 0, 0], baseColor = [1, 1, 1], reflColor = [0, 0, 0],
        specColor = [0, 0, 0];

    public Color RimColor1 { get; private set; }
    public Color RimColor2 { get; private set; }
    public Color BaseColor { get; private set; }
    public Color ReflColor { get; private set; }
    public Color SpecColor { get; private set; }

    public void BuildFrom(XElement element) => CopyFrom(element);

    /// <summary>Converts the number lists to colours. Call it again after changing them.</summary>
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
