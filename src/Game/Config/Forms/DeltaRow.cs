using System.Globalization;

namespace Dawnmere.Game;

/// <summary>A row of the large tables, which are shipped delta-coded: what a row shares with the one before costs two bytes.</summary>
public abstract class DeltaRow : XmlRow
{
    /// <summary>Takes the row over from the values that a table's reader has gathered.</summary>
    public void CopyFrom(TrdGoodVOPairs slots)
    {
        RowColumns.Of(GetType()).Fill(this, slots);
        Complete();
    }

    /// <summary>The coded form of a row, told against the one before it (null for the first).</summary>
    public List<byte> ToByteLst(DeltaRow? preVO, DeltaRow curVO)
    {
        var bytes = new List<byte>();
        foreach (var column in RowColumns.Of(GetType()).All.Where(static column => column.Index >= 0).OrderBy(static column => column.Index))
            VOBinOperator.VOMemberToBinLst(bytes, column.Index, preVO == null ? null : Value(column, preVO), Value(column, curVO)!);
        bytes.Add(VOBinOperator.EndOfRow);
        return bytes;
    }

    /// <summary>Compares two rows column by column and logs each difference.</summary>
    public bool Equals(DeltaRow? other)
    {
        if (other == null)
        {
            OBDebug.LogError("dest is null");
            return false;
        }
        var equal = true;
        foreach (var column in RowColumns.Of(GetType()).All)
            if (column.Index >= 0 && !Equals(Value(column, this), Value(column, other)))
            {
                equal = false;
                OBDebug.LogError(string.Format("attribute {0} not equal, {1} : {2}", column.Name, Value(column, this), Value(column, other)));
            }
        return equal;
    }

    private static object? Value(RowColumns.Column column, object row) => column.Field.GetValue(row) switch
    {
        float number => number.ToString("R", CultureInfo.InvariantCulture),
        var value => value,
    };
}
