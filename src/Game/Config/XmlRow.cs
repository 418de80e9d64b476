namespace Dawnmere.Game;

/// <summary>A row that loads itself from an XML element: each column from the attribute with its name.</summary>
public abstract class XmlRow : IXmlVO
{
    public static T From<T>(XElement element) where T : XmlRow, new()
    {
        var row = new T();
        row.CopyFrom(element);
        return row;
    }

    public void Load(XElement element) => CopyFrom(element);

    public void Init(XElement? element) => CopyFrom(element);

    /// <summary>Fills the row from an element. Null changes nothing.</summary>
    public void CopyFrom(XElement? element)
    {
        if (element == null)
            return;
        RowColumns.Of(GetType()).Fill(this, element);
        Complete(element);
    }

    /// <summary>Copies the columns to a row of another class with the same columns.</summary>
    protected internal T ConvertTo<T>() where T : XmlRow, new()
    {
        var row = new T();
        foreach (var column in RowColumns.Of(GetType()).All) column.Field.SetValue(row, column.Field.GetValue(this));
        return row;
    }

    /// <summary>Computes values that depend on several columns. Called for every encoding.</summary>
    protected internal virtual void Complete()
    {
    }

    /// <summary>Parses columns that need the XML element. Only called for rows that are read from XML.</summary>
    protected virtual void Complete(XElement element) => Complete();
}
