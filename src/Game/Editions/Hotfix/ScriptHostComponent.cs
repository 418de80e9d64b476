namespace XIL;

/// <summary>The class of a script object and the values of its fields, as stored in a template.</summary>
[SerializableRecord]
public sealed class CustomizeData
{
    /// <summary>Class name, or "" for none.</summary>
    public string typeName = "";

    /// <summary>Objects that the values refer to.</summary>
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

/// <summary>Attaches an object of the patch module to a scene object. It receives the events for which its class has methods.</summary>
public sealed class ScriptHostComponent : Behaviour
{
    public CustomizeData data = new();

    protected override void OnCreated()
    {
        data.Load(this);
        SendScriptEvent("Awake");
    }

    protected override void OnStarted() => SendScriptEvent("Start");

    protected override void OnEnabled() => SendScriptEvent("OnEnable");

    protected override void OnDisabled() => SendScriptEvent("OnDisable");

    protected override void OnDestroyed() => SendScriptEvent("OnDestroy");

    protected override void OnQuit() => SendScriptEvent("OnApplicationQuit");

    private void SendScriptEvent(string eventName) => data.refType_?.TryInvoke(eventName);
}
