namespace Framework.Hotfix;

/// <summary>A thing of the template that a script gets by name, with a type name for the script's own use.</summary>
[SerializableRecord]
public class NamedObject
{
    public string Name = "", Type = "";
    public EngineObject? Object;
}

[SerializableRecord]
public class ArrayObjectType
{
    public string Name = "";
    public List<NamedObject> ArrayObjects = [];
}

/// <summary>A value by name; the script knows what it stands for.</summary>
[SerializableRecord]
public class ValueType
{
    public string Name = "", Value = "";
}
