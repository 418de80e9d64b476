namespace Framework.Hotfix;

/// <summary>A thing of the template that a script gets by name, with a type name for the script's own use.</summary>
[TemplateRecord]
public class NamedObject
{
    public string Name = "", Type = "";
    public EngineObject? Object;
}

[TemplateRecord]
public class ArrayObjectType
{
    public string Name = "";
    public List<NamedObject> ArrayObjects = [];
}

/// <summary>A value by name; the script knows what it stands for.</summary>
[TemplateRecord]
public class ValueType
{
    public string Name = "", Value = "";
}
