using System.Numerics;

namespace Dawnmere.Game;

public partial class PlayZone
{
    /// <summary>Marks a cell as part of a path, for debugging.</summary>
    public static void WriteXunLu(int x, int y)
    {
        var name = $"{x}_{y}";
        if (Dic.GetValueOrDefault(name) is { } cube && cube.Exists()) cube.Transform.LocalScale = new Vector3(0.3f);
        ItemRoad.Add(name);
    }

    /// <summary>Marks a cell as occupied, for debugging.</summary>
    public static void SetZuDangDian1(int x, int y)
    {
        var name = $"{x}_{y}";
        if (Dic.Remove(name, out var old)) EngineObject.Destroy(old);
        if (CreateCellMark(x, y, "Test/TestRedCube") is { } cube) Dic[name] = cube;
        Global.CurrentMapData?._MapGrid?.MoveObjectEx(x, y, new GSprite { SpriteType = GSpriteTypes.Other, Name = "阻挡点" });
    }
}
