namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Gives materials the looks of <see cref="MaterialConfig"/>. Whoever wears the same shares the copy.</summary>
public static class MaterialManager
{
    /// <summary>What a shader does for polish, without and with a light that sweeps over it.</summary>
    public const string RelfKeyword = "_REF_SPEC", Spec1Keyword = "_REF_SPEC1";

    private static readonly Table<MaterialConfig> Configs = new();

    // Surroundings that polished things mirror, and the light that sweeps over them. The shaders have their own where there is none.
    public static Texture2D? ViewSpecTex1 => field.Exists() ? field : field = Resources.Load<Texture2D>("OBTexture/SpecColorLayer1");
    public static Texture2D? ReflCubemap => field.Exists() ? field : field = Resources.Load<Texture2D>("OBTexture/OBCharacter");
    public static Texture2D? OBReflCubemap => field.Exists() ? field : field = Resources.Load<Texture2D>("OBTexture/OBCharacter_ob");

    /// <summary>The looks by their numbers.</summary>
    public static Dictionary<int, MaterialConfig> MateiralConfigs => Configs.ByKey;

    /// <summary>Reads the table now, not when somebody wears the first look.</summary>
    public static void Init() => Configs.Load();

    /// <summary>Null when the table has no such id.</summary>
    public static void GetReplacedMaterial(Material material, int id, out Material? replacement)
    {
        replacement = null;
        if (Configs.Find(id) is not { } look)
            return;
        // Many a texture has the same name, and a name may end in a number.
        var key = $"{(material.MainTexture as EngineObject ?? material).Id} {id}";
        if (GeneralCacheManager.TryGetSpecialMaterial(key, out replacement) && replacement.Exists())
            return;
        GeneralCacheManager.RemoveSpecialMaterial(key);
        SetMaterial(replacement = new Material(material), look);
        GeneralCacheManager.AddSpecialMaterial(key, replacement);
    }

    /// <summary>Changes the materials themselves.</summary>
    public static void ModifySharedMaterials(List<Material> materials, int id)
    {
        if (Configs.Find(id) is not { } look)
            return;
        foreach (var material in materials) SetMaterial(material, look);
    }

    /// <summary>The first look that the row has counts; without any the material stays as it is.</summary>
    public static void SetMaterial(Material material, MaterialConfig look)
    {
        if (look.reflStrength > 0)
            ApplyReflection(material, look);
        else if (look.obSpecPow > 0)
            ApplyDoubleSpecular(material, look);
        else if (look.rimPow1 > 0)
            ApplyRimLight(material, look);
    }

    private static void ApplyReflection(Material material, MaterialConfig look)
    {
        var sweeps = look.specPow1 > 0;
        material.SetFloat("_ReflectStrength", look.reflStrength);
        material.SetTexture("_Cube", ReflCubemap);
        if (sweeps)
        {
            material.SetFloat("_SpecPow", look.specPow1);
            material.SetFloat("_TimeScale1", look.timeScale1);
            material.SetFloat("_SpecIntensity", look.specIntensity);
            material.SetTexture("_ViewDirTex1", ViewSpecTex1);
        }
        material.SetKeyword(Spec1Keyword, sweeps);
        material.SetKeyword(RelfKeyword, !sweeps);
    }

    private static void ApplyDoubleSpecular(Material material, MaterialConfig look)
    {
        // Its alpha is 0, and whoever is shown in a window would be missing there.
        material.SetColor("_Color", look.BaseColor with { A = 1 });
        material.SetColor("_ReflectColor", look.ReflColor);
        material.SetColor("_SpecCol1", look.SpecColor);
        material.SetTexture("_Cube", OBReflCubemap);
        material.SetTexture("_ViewTex1", ViewSpecTex1);
        material.SetFloat("_OBSpecPow", look.obSpecPow);
        material.SetFloat("_TimeAnimation1", look.specSpeed);
        material.SetKeyword("_SINGLE_RIM", false);
        material.SetKeyword("_DUAL_RIM", false);
        material.SetKeyword("_OB_SPEC", true);
    }

    private static void ApplyRimLight(Material material, MaterialConfig look)
    {
        var isDouble = look.rimPow2 > 0;
        material.SetColor("_RimColor", look.RimColor1);
        material.SetFloat("_RimPower", look.rimPow1);
        if (isDouble)
        {
            material.SetColor("_InnerColor", look.RimColor2);
            material.SetFloat("_InnerStrength", look.rimPow2);
        }
        material.SetKeyword("_SINGLE_RIM", !isDouble);
        material.SetKeyword("_DUAL_RIM", isDouble);
        material.SetKeyword("_OB_SPEC", false);
    }
}
