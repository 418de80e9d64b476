/*
 * Expands the sparse pairs of values and indexes from the message into one array in which an
 * attribute's position is its index. ToEquipPropsData_New copies the plain members, then calls
 * Unpack once for whole numbers and once for scaled ones.
 */
namespace Server.Data;

public partial class EquipPropsDataFromServer
{
    /// <summary>
    /// Real values arrive as whole numbers: 12345 becomes 1.2345.
    /// </summary>
    private const double RealScale = 10000.0;

    /// <summary>Converts the attributes to an array by attribute index.</summary>
    /// <param name="count">The length of the array.</param>
    public EquipPropsData_New ToEquipPropsData_New(int count)
    {
        var sheet = new EquipPropsData_New
        {
            roleID = RoleID,
            ChangeLifeCount = ChangeLifeCount,
            CombatForce = CombatForce,
            MiJiAttribute = MiJiAttribute,
        };
        // PropsArry stays null here, not empty.
        if (count <= 0) return sheet;
        sheet.PropsArry = new double[count];
        Unpack(IntPropsArry, IntPropsArryIdx, 1, sheet.PropsArry);
        // Runs second, so a real value replaces a whole number with the same index.
        Unpack(DoublePropsArry, DoublePropsArryIdx, RealScale, sheet.PropsArry);
        return sheet;
    }

    private static void Unpack(int[]? values, byte[]? indexes, double scale, double[] into)
    {
        // Without a matching index for each value the whole group is skipped, and its attributes
        // stay 0.
        if (values == null || indexes == null || values.Length != indexes.Length) return;
        // An index beyond the array is dropped: with a length of 100, index 99 is stored and 100
        // is ignored.
        for (var i = 0; i < values.Length; i++)
            if (indexes[i] < into.Length)
                into[indexes[i]] = values[i] / scale;
    }
}
