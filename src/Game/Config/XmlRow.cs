namespace Dawnmere.Game;

/// <summary>A row that fills itself from an element of its table's source, each column from the attribute of its name.</summary>
public abstract class XmlRow : IXmlVO
{
    public static T From<T>(XElement element) where T : XmlRow, new()
    {
        var row = new T();
        row.CopyFrom(element);
        return row;
    }

    public void Load(XElement element) => CopyFrom(element);

    public void CopyFrom(XElement element)
    {
        RowColumns.Of(GetType()).Fill(this, element);
        Complete(element);
    }

    /// <summary>Works out what the columns imply.</summary>
    protected virtual void Complete(XElement element)
    {
    }
}
