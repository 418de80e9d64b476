namespace Dawnmere.Play.Gallery;

/// <summary>Roles as others see them in the game: each in what it wears, with wings, companions and mounts. They run on the spot when
/// <c>--gallery "outfits run"</c> is asked for.</summary>
public sealed class OutfitScene : TerrainScene
{
    private const float Gap = 2.6f;

    /// <summary>Calling, sex, goods, and the mount if there is one.</summary>
    private static readonly (int Calling, int Sex, int[] Wears, int Mount)[] Roles =
    [
        (0, 0, [3003, 2041, 3071, 3013], 0), (1, 1, [3003, 2042, 6102, 6202, 3015, 3023], 0), (2, 1, [3002, 2043, 3011], 6003),
        (0, 0, [3002, 2021, 6101, 6201, 3014, 3024, 3034], 0),
        (2, 0, [3002, 2043, 6201, 3012, 3022, 3032], 0), (1, 1, [3003, 2042, 6101], 6002), (0, 0, [3003, 2051, 3015], 6001), (2, 1, [3001, 3011, 3021, 3031], 0),
    ];

    private readonly List<GSprite> _shown = [];

    public override string Name => "outfits";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        foreach (var sprite in _shown) sprite.OnFrameRender();
    }

    protected override void BuildContent()
    {
        FrameRow(4 * Gap + 1, 7);
        for (var i = 0; i < Roles.Length; i++)
        {
            var (calling, sex, wears, mount) = Roles[i];
            var id = 100 + i;
            Global.Data.OtherRoles[id] = new RoleData
            {
                RoleID = id,
                RoleSex = sex,
                Occupation = calling,
                HorseDbID = mount,
                GoodsDataList = [.. wears.Select(static goods => Global.GetFakeEquipGoodsData(goods, 0, 0)!)],
            };
            var sprite = new GSprite
            {
                Name = $"Role_{id}",
                SpriteType = GSpriteTypes.Other,
                RoleID = id,
                RoleSex = sex,
                Occupation = calling,
                VLife = 1,
                VLifeMax = 1,
                Coordinate = new Point((int)((Center.X + (i % 4 - 1.5f) * Gap) * 100), (int)((Center.Z + (i < 4 ? -1.8f : 2.2f)) * 100)),
                Rotation = Angles.FromEuler(0, 150 + i % 4 * 20, 0),
            };
            _shown.Add(sprite);
            sprite.Start();
            if (Arguments.Contains("run")) sprite.Action = GActions.Run;
        }
    }
}
