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

    public void Init(XElement? element) => CopyFrom(element);

    /// <summary>No element leaves the row as it is.</summary>
    public void CopyFrom(XElement? element)
    {
        if (element == null)
            return;
        RowColumns.Of(GetType()).Fill(this, element);
        Complete(element);
    }

    /// <summary>The same columns as a row of another class.</summary>
    protected internal T To<T>() where T : XmlRow, new()
    {
        var row = new T();
        foreach (var column in RowColumns.Of(GetType()).All) column.Field.SetValue(row, column.Field.GetValue(this));
        return row;
    }

    /// <summary>Works out what the columns imply, in whatever form they came.</summary>
    protected internal virtual void Complete()
    {
    }

    /// <summary>Reads what is no plain column. Only a document has it: rows that travel in another form come without.</summary>
    protected virtual void Complete(XElement element) => Complete();
}
