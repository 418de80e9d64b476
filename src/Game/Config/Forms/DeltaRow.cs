using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Base class for rows of the largest tables. They are delta-encoded: a value that equals the one in the previous row takes two
/// bytes.</summary>
public abstract class DeltaRow : XmlRow
{
    /// <summary>Fills the row from the values that the decoder holds for it.</summary>
    public void CopyFrom(TrdGoodVOPairs slots)
    {
        RowColumns.Of(GetType()).Fill(this, slots);
        Complete();
    }

    /// <summary>Encodes a row relative to the previous one, which is null for the first row.</summary>
    public List<byte> ToByteLst(DeltaRow? preVO, DeltaRow curVO)
    {
        var bytes = new List<byte>();
        foreach (var column in RowColumns.Of(GetType()).All.Where(static column => column.Index >= 0)
            .OrderBy(static column => column.Index))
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
                OBDebug.LogError(string.Format("attribute {0} not equal, {1} : {2}", column.Name, Value(column, this),
                    Value(column, other)));
            }
        return equal;
    }

    private static object? Value(RowColumns.Column column, object row) => column.Field.GetValue(row) switch
    {
        float number => number.ToString("R", CultureInfo.InvariantCulture),
        var value => value,
    };
}
