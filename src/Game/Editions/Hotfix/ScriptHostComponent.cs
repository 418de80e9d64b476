using Dawnmere.Engine;

namespace XIL;

/// <summary>What a scene object keeps of a script object: its class and the values of its fields.</summary>
[SerializableRecord]
public sealed class CustomizeData
{
    /// <summary>"" for no script object.</summary>
    public string typeName = "";

    /// <summary>The things that the values refer to.</summary>
    public List<EngineObject?> objs = [];

    public byte[] bytes = [];

    public RefType? refType_ { get; private set; }

    internal void Load(Component host)
    {
        if (typeName.Length == 0)
            return;
        refType_ = RefType.Create(typeName, host);
        if (refType_ != null)
            FieldSerializer.MergeFrom(refType_.Instance, bytes, objs);
    }
}

/// <summary>Carries an object of the second module, which hears the moments that its class has methods for.</summary>
public sealed class ScriptHostComponent : Behaviour
{
    public CustomizeData data = new();

    protected override void OnCreated()
    {
        data.Load(this);
        Tell("Awake");
    }

    protected override void OnStarted() => Tell("Start");

    protected override void OnEnabled() => Tell("OnEnable");

    protected override void OnDisabled() => Tell("OnDisable");

    protected override void OnDestroyed() => Tell("OnDestroy");

    protected override void OnQuit() => Tell("OnApplicationQuit");

    private void Tell(string moment) => data.refType_?.TryInvoke(moment);
}
