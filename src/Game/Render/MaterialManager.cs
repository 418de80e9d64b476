namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Applies the looks of <see cref="MaterialConfig"/> to materials. Models with the same texture and look share one material
/// copy.</summary>
public static class MaterialManager
{
    /// <summary>Shader keywords for reflection without and with a moving highlight.</summary>
    public const string RelfKeyword = "_REF_SPEC", Spec1Keyword = "_REF_SPEC1";

    private static readonly Table<MaterialConfig> Configs = new();

    // Textures for reflections and the moving highlight. If they are missing, the shaders use their defaults.
    public static Texture2D? ViewSpecTex1 => field.Exists() ? field : field = Resources.Load<Texture2D>("OBTexture/SpecColorLayer1");
    public static Texture2D? ReflCubemap => field.Exists() ? field : field = Resources.Load<Texture2D>("OBTexture/OBCharacter");
    public static Texture2D? OBReflCubemap => field.Exists() ? field : field = Resources.Load<Texture2D>("OBTexture/OBCharacter_ob");

    /// <summary>The looks by id.</summary>
    public static Dictionary<int, MaterialConfig> MateiralConfigs => Configs.ByKey;

    /// <summary>Loads the table now instead of at the first use.</summary>
    public static void Init() => Configs.Load();

    /// <summary>Returns a copy of the material with this look, or null if the id does not exist.</summary>
    public static void GetReplacedMaterial(Material material, int id, out Material? replacement)
    {
        replacement = null;
        if (Configs.Find(id) is not { } config)
            return;
        // Texture names are not unique, so use the object id. The space keeps it apart from the look id.
        var key = $"{(material.MainTexture as EngineObject ?? material).Id} {id}";
        if (GeneralCacheManager.TryGetSpecialMaterial(key, out replacement) && replacement.Exists())
            return;
        GeneralCacheManager.RemoveSpecialMaterial(key);
        SetMaterial(replacement = new Material(material), config);
        GeneralCacheManager.AddSpecialMaterial(key, replacement);
    }

    /// <summary>Changes the given materials themselves instead of copying them.</summary>
    public static void ModifySharedMaterials(List<Material> materials, int id)
    {
        if (Configs.Find(id) is not { } config)
            return;
        foreach (var material in materials) SetMaterial(material, config);
    }

    /// <summary>Applies the first look that the configuration defines. Without any, the material stays unchanged.</summary>
    public static void SetMaterial(Material material, MaterialConfig config)
    {
        if (config.reflStrength > 0)
            ApplyReflection(material, config);
        else if (config.obSpecPow > 0)
            ApplyDoubleSpecular(material, config);
        else if (config.rimPow1 > 0)
            ApplyRimLight(material, config);
    }

    private static void ApplyReflection(Material material, MaterialConfig config)
    {
        var sweeps = config.specPow1 > 0;
        material.SetFloat("_ReflectStrength", config.reflStrength);
        material.SetTexture("_Cube", ReflCubemap);
        if (sweeps)
        {
            material.SetFloat("_SpecPow", config.specPow1);
            material.SetFloat("_TimeScale1", config.timeScale1);
            material.SetFloat("_SpecIntensity", config.specIntensity);
            material.SetTexture("_ViewDirTex1", ViewSpecTex1);
        }
        material.SetKeyword(Spec1Keyword, sweeps);
        material.SetKeyword(RelfKeyword, !sweeps);
    }

    private static void ApplyDoubleSpecular(Material material, MaterialConfig config)
    {
        // The alpha in the configuration is 0, which would make the model invisible in panels.
        material.SetColor("_Color", config.BaseColor with { A = 1 });
        material.SetColor("_ReflectColor", config.ReflColor);
        material.SetColor("_SpecCol1", config.SpecColor);
        material.SetTexture("_Cube", OBReflCubemap);
        material.SetTexture("_ViewTex1", ViewSpecTex1);
        material.SetFloat("_OBSpecPow", config.obSpecPow);
        material.SetFloat("_TimeAnimation1", config.specSpeed);
        material.SetKeyword("_SINGLE_RIM", false);
        material.SetKeyword("_DUAL_RIM", false);
        material.SetKeyword("_OB_SPEC", true);
    }

    private static void ApplyRimLight(Material material, MaterialConfig config)
    {
        var isDouble = config.rimPow2 > 0;
        material.SetColor("_RimColor", config.RimColor1);
        material.SetFloat("_RimPower", config.rimPow1);
        if (isDouble)
        {
            material.SetColor("_InnerColor", config.RimColor2);
            material.SetFloat("_InnerStrength", config.rimPow2);
        }
        material.SetKeyword("_SINGLE_RIM", !isDouble);
        material.SetKeyword("_DUAL_RIM", isDouble);
        material.SetKeyword("_OB_SPEC", false);
    }
}
