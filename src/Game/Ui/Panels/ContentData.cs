namespace UI;

/// <summary>A panel inside another panel: its template, class and arguments.</summary>
public class ContentData
{
    public string path;
    public Type classType;
    public object?[] param;

    public ContentData(string folder, Type classType, object?[] param)
    {
        path = folder.Length > 0
            ? string.Format(UIData.UI_PRE_MODELE_PATH, folder, classType.Name)
            : string.Format(UIData.UI_PRE_PATH, classType.Name);
        this.classType = classType;
        this.param = param;
    }
}

/// <summary>The template of list items, such as tab buttons.</summary>
public class ItemData(Type classType, string? name = null)
{
    public string path = string.Format(UIData.UI_PRE_PATH, name ?? classType.Name);
    public Type classType = classType;
}
