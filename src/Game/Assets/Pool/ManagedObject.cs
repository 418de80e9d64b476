using System.Numerics;

namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>Component of every instance of a loaded template. Disables its parts on release, enables them again for the next use, and
/// undoes changes of colour, material and size.</summary>
public sealed class ManagedObject : Behaviour
{
    private const string TranslucentShader = "Artist/NPCCharacter_SV", GreyShader = "Artist/GrayDissolve",
        ParticleShader = "Artist/Tint Particle";

    private static readonly Vector3 ReleasePosition = new(-2000, -2000, 0);

    [NotSerialized] public int instanceID;
    [NotSerialized] public Action<ManagedObject>? onDisabled, onDestroyed;
    [NotSerialized] public bool isNewInstantiate = true;

    /// <summary>Transform of the new instance: position in its parent, rotation in the world, and size.</summary>
    [NotSerialized] public Vector3 InitPos;
    [NotSerialized] public Quaternion InitRotation = Quaternion.Identity;
    [NotSerialized] public Vector3 InitScale = Vector3.One;

    [NotSerialized] public FxPlayController? fxCtl;
    [NotSerialized] public AnimationManager? AnimaManager;

    /// <summary>Set it after a change of colour, so that the colours are restored.</summary>
    [NotSerialized] public bool IsClearColor;

    private readonly List<Behaviour> _behaviours = [];
    private readonly List<Renderer> _renderers = [];
    private readonly List<ParticleSystem> _particles = [];
    private readonly List<Animator> _animators = [];
    private readonly Dictionary<Material, (Color Color, bool HasRim, Color Rim, float Power)> _originalLooks = [];
    private Dictionary<Renderer, List<Material?>>? _savedMaterials;
    private Vector3 _savedScale;
    private float _particleScale = 1;

    public bool IsActive { get; private set; }

    /// <summary>Finds or adds the component on a new instance, and stores its transform.</summary>
    public static ManagedObject Prepare(SceneObject instance)
    {
        var managed = instance.GetOrAddComponent<ManagedObject>();
        (managed.InitPos, managed.InitRotation, managed.InitScale) =
            (instance.Transform.LocalPosition, instance.Transform.Rotation, instance.Transform.LocalScale);
        return managed;
    }

    /// <summary>Finds the component on the nearest parent that has one. Null if there is none.</summary>
    public static ManagedObject? FindInParents(Transform? t) => t?.Parent?.Host.GetComponentInParent<ManagedObject>();

    /// <summary>Releases an instance. Other objects are destroyed.</summary>
    public static void RemoveObject(SceneObject? g)
    {
        if (!g.Exists())
            return;
        if (g.GetComponent<ManagedObject>() is { } managed)
            managed.Release();
        else
            Destroy(g);
    }

    /// <summary>Enables every part again.</summary>
    public void ManualEnable()
    {
        IsActive = true;
        SetAllEnabled(true);
    }

    /// <summary>Hides the instance and returns it to its pool. A second call does nothing, because disabling an effect often releases it
    /// again.</summary>
    public void Release()
    {
        if (!IsActive)
            return;
        IsActive = false;
        ReleaseParts(Transform);
        Transform.SetParent(null);
        Transform.Position = ReleasePosition;
        SetAllEnabled(false);
        // Clears the animation flags. Setting a flag that is still set would start nothing.
        foreach (var animator in _animators)
            if (animator.Exists()) animator.Restart();
        if (onDisabled != null && fxCtl.OrNull() is not { autoDestory: true })
        {
            onDisabled(this);
            RevertMaterial(Host);
            RevertLocalScale();
        }
        else
            Destroy(Host); // without a pool it is never used again
        _originalLooks.Clear();
        ScaleParticles(1);
    }

    /// <summary>Multiplies the original size and speed of all particles, until the release.</summary>
    public void ScaleParticles(float factor)
    {
        if (factor == _particleScale || factor <= 0)
            return;
        foreach (var particles in Host.GetComponentsInChildren<ParticleSystem>(includeInactive: true))
        {
            particles.StartSize *= factor / _particleScale;
            particles.StartSpeed *= factor / _particleScale;
        }
        _particleScale = factor;
    }

    /// <summary>Changes the colour of the model. Values of -1 count as 0; an alpha below 1 makes it transparent.</summary>
    public void SetColor(float r, float g, float b, float a, bool gray)
    {
        var color = new Color(Part(r), Part(g), Part(b), Part(a));
        foreach (var material in GetOwnMaterials())
        {
            var isTranslucent = a is >= 0 and < 1;
            if (material.Shader?.Name != ParticleShader)
                material.Shader = Shader.Find(gray ? GreyShader : isTranslucent ? TranslucentShader : GetOpaqueShader(material));
            if (!gray)
                SetTint(material, isTranslucent ? Color.White : color, isTranslucent ? color : Color.White);
        }

        static float Part(float value) => value == -1 ? 0 : value;
    }

    public void ClearColor()
    {
        if (!IsClearColor)
            return;
        foreach (var material in GetOwnMaterials())
        {
            if (material.Shader?.Name is TranslucentShader or GreyShader)
                material.Shader = Shader.Find(GetOpaqueShader(material));
            SetTint(material, Color.White, Color.White);
            RestoreRim(material);
        }
        _originalLooks.Clear();
    }

    /// <summary>Shows or removes the red rim of a character who was hit.</summary>
    public void SetFlash(bool flash)
    {
        foreach (var material in GetOwnMaterials())
            if (flash) SetRim(material, true, new Color(1, 0.2f, 0.2f), 0.15f);
            else RestoreRim(material);
    }

    /// <summary>Stores the materials of an object and everything below it, once.</summary>
    public void SaveMaterial(SceneObject obj) =>
        _savedMaterials ??= obj.GetComponentsInChildren<Renderer>(includeInactive: true)
            .ToDictionary(static renderer => renderer, static renderer => renderer.SharedMaterials.ToList());

    public void RevertMaterial(SceneObject obj)
    {
        if (_savedMaterials == null)
            return;
        foreach (var renderer in obj.GetComponentsInChildren<Renderer>(includeInactive: true))
            if (_savedMaterials.TryGetValue(renderer, out var materials))
                renderer.SharedMaterials = [.. materials];
    }

    public void SaveLocalScale() => _savedScale = Transform.LocalScale;

    public void RevertLocalScale()
    {
        if (_savedScale != Vector3.Zero)
            Transform.LocalScale = _savedScale;
    }

    /// <summary>Hides everything except the body.</summary>
    public void HideMonsterEffect()
    {
        SetEnabled(_behaviours, false);
        SetEnabled(_renderers.Where(static renderer => renderer is not SkinnedMeshRenderer), false);
        SetParticlesEnabled(false);
        SetEnabled(_animators.Where(animator => animator.Exists() && animator.Host != Host), false);
    }

    protected override void OnCreated()
    {
        IsActive = true;
        fxCtl = Host.GetComponentInChildren<FxPlayController>(includeInactive: true);
        AnimaManager = Host.GetComponent<AnimationManager>();
        if (fxCtl != null)
            fxCtl.manager = this;
        else
        {
            // Components of the game, and those of the engine that are visible or audible. Renderers, particles and animators have their
            // own lists.
            Host.GetComponentsInChildren(_behaviours, includeInactive: true);
            _behaviours.RemoveAll(behaviour => behaviour == this ||
                behaviour.GetType().Assembly == typeof(Behaviour).Assembly && behaviour is not (AudioSource or Light or ClipPlayer));
            Host.GetComponentsInChildren(_renderers, includeInactive: true);
            Host.GetComponentsInChildren(_particles, includeInactive: true);
            Host.GetComponentsInChildren(_animators, includeInactive: true);
        }
        if (isNewInstantiate)
            SaveLocalScale();
    }

    protected override void OnDestroyed()
    {
        IsActive = false;
        onDestroyed?.Invoke(this);
    }

    /// <summary>Releases the pooled instances that are attached below an object. The next user of the object attaches his own.</summary>
    private static void ReleaseParts(Transform parent)
    {
        for (var i = parent.ChildCount - 1; i >= 0; i = Math.Min(i, parent.ChildCount) - 1)
            if (parent.GetChild(i).Host.GetComponent<ManagedObject>() is { IsActive: true } part) part.Release();
            else ReleaseParts(parent.GetChild(i));
    }

    private void SetAllEnabled(bool on)
    {
        if (fxCtl.Exists())
            fxCtl.Enabled = on;
        SetEnabled(_behaviours, on);
        SetEnabled(_renderers, on);
        SetParticlesEnabled(on);
        SetEnabled(_animators, on);
        if (AnimaManager.Exists())
            AnimaManager.Enabled = on;
    }

    private void SetParticlesEnabled(bool on)
    {
        foreach (var particles in _particles)
        {
            if (!particles.Exists())
                continue;
            if (on)
            {
                particles.Play();
                continue;
            }
            particles.Stop();
            particles.Clear();
        }
    }

    private static void SetEnabled(IEnumerable<Behaviour> parts, bool on)
    {
        foreach (var part in parts)
            if (part.Exists())
                part.Enabled = on;
    }

    private static string GetOpaqueShader(Material material) =>
        material.Name.Contains("_G_") ? "Artist/GoldCharacter"
        : material.Name.Contains("_B_") && material.Name.Contains("_alpha") ? "Artist/Wine"
        : "Artist/NPCCharacter";

    /// <summary>Sets both colours, because the shaders multiply them. Otherwise an old colour would remain.</summary>
    private void SetTint(Material material, Color opaque, Color translucent)
    {
        var original = _originalLooks[material].Color;
        material.SetColor("_Color", new Color(opaque.R * original.R, opaque.G * original.G, opaque.B * original.B, opaque.A));
        material.SetColor("_MainColor", translucent);
    }

    private static void SetRim(Material material, bool on, Color color, float power)
    {
        material.SetKeyword("_SINGLE_RIM", on);
        material.SetColor("_RimColor", color);
        material.SetFloat("_RimPower", power);
    }

    private void RestoreRim(Material material)
    {
        var (_, hasRim, rim, power) = _originalLooks[material];
        SetRim(material, hasRim, rim, power);
    }

    /// <summary>Returns this instance's own copies. Their original look is stored before the first change.</summary>
    private IEnumerable<Material> GetOwnMaterials()
    {
        SaveMaterial(Host);
        foreach (var renderer in _renderers)
            if (renderer.Exists())
                foreach (var material in renderer.Materials)
                    if (material.Exists())
                    {
                        _originalLooks.TryAdd(material,
                            (material.Color, material.IsKeywordEnabled("_SINGLE_RIM"), material.GetColor("_RimColor"),
                                material.GetFloat("_RimPower")));
                        yield return material;
                    }
    }
}
