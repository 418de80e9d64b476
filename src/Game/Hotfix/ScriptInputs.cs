namespace Framework.Hotfix;

/// <summary>An object of the template that a script receives by name. The type name is for the script's own use.</summary>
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

/// <summary>A value that a script receives by name.</summary>
[SerializableRecord]
public class ValueType
{
    public string Name = "", Value = "";
}
