namespace Dawnmere.Play.Gallery;

/// <summary>What works on beings for a while, as the map shows it: on roles a war cry, a blessing, a veil, poison and a new level; on
/// monsters frost, poison and a stun.</summary>
public sealed class StatusEffectScene : TerrainScene
{
    private const float Gap = 2.7f;
    private const int WarCry = 1, Blessing = 14, Frost = 3, Poison = 43, Veil = 54000, Minutes = 600;

    /// <summary>Whoever has a new level gets the next one after so many seconds.</summary>
    private const double Next = 4;

    private readonly List<GSprite> _shown = [];
    private GSprite _learner = null!;
    private double _level;

    public override string Name => "states";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        foreach (var sprite in _shown) sprite.OnFrameRender();
        if (_shown.Count == 0 || GameTime.Time < _level || !_learner.BodyObject.Exists())
            return;
        _level = GameTime.Time + Next;
        _learner.AddUpLevelEffect();
    }

    protected override void BuildContent()
    {
        if (AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME_VO)?.Load<TextAsset>("config")?.Bytes is { } monsters) ConfigMonsters.LoadRecords(monsters);
        FrameRow(4 * Gap + 1, 7);
        var scene = new GScene();
        var now = Global.GetCorrectLocalTime();
        foreach (var (calling, buff) in new[] { (0, WarCry), (0, Blessing), (1, 0), (2, 0), (0, 0) })
        {
            var id = 100 + _shown.Count;
            var role = Global.Data.OtherRoles[id] = new RoleData
            {
                RoleID = id,
                RoleSex = calling % 2,
                Occupation = calling,
                GoodsDataList = [Global.GetFakeEquipGoodsData(3003, 0, 0)!, Global.GetFakeEquipGoodsData(2041 + calling, 0, 0)!],
                BufferDataList = []
            };
            if (buff > 0) role.BufferDataList!.Add(new BufferData { BufferID = buff, StartTime = now, BufferSecs = Minutes });
            var sprite = Put(GSpriteTypes.Other, id);
            sprite.RoleSex = role.RoleSex;
            sprite.Occupation = calling;
            sprite.Start();
            scene.AddMingZhongDec(sprite, role);
        }
        scene.AddHideBody(_shown[2], now, Minutes);
        scene.AddZhongDuStatus(_shown[3], new RoleData { ZhongDuStart = now, ZhongDuSeconds = Minutes });
        _learner = _shown[4];
        foreach (var buff in new[] { Frost, Poison })
        {
            var boar = Put(GSpriteTypes.Monster, 100 + _shown.Count);
            boar.ExtensionID = 103;
            boar.MonsterStart();
            boar.LoadMonsterBody();
            boar.AddBuff(buff, now + Minutes * 1000L);
            boar.ShowColorByAllBuffs();
        }
        scene.Close();
    }

    private GSprite Put(GSpriteTypes kind, int id)
    {
        var place = _shown.Count;
        var sprite = new GSprite
        {
            Name = $"Role_{id}",
            SpriteType = kind,
            RoleID = id,
            VLife = 1,
            VLifeMax = 1,
            Coordinate = new Point((int)((Center.X + (place % 4 - 1.5f) * Gap) * 100), (int)((Center.Z + (place < 4 ? -1.8f : 2.2f)) * 100)),
            Rotation = Angles.FromEuler(0, 150 + place % 4 * 20, 0),
        };
        _shown.Add(sprite);
        return sprite;
    }
}
