using System.Numerics;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Home;

/// <summary>The land around the hero, seen from above and turned like the screen.</summary>
public sealed class RadarMap : Behaviour
{
    /// <summary>Metres from the middle to the rim.</summary>
    private const float Reach = 21;

    private const int MostDots = 40;

    public UILabel MapName = null!, PlaceText = null!;
    public GButton MapBtn = null!;
    public SceneObject Ground = null!, Dot = null!, Arrow = null!, Click = null!, Shield = null!;

    /// <summary>The country beyond the land.</summary>
    public URLImage Around = null!;

    /// <summary>Units from the middle to the rim.</summary>
    public float Radius = 80;

    private static readonly Color VillagerColor = new(0.46f, 0.9f, 0.27f), MonsterColor = new(0.95f, 0.35f, 0.25f), MateColor = UITools.ParseColor("C77DFF");

    private readonly List<UISprite> _dots = [];
    private URLImage? _picture;
    private int _map = -1;
    private (int X, int Y) _place = (-1, -1);

    protected override void OnCreated() => Global.LanguageChanged += ShowPlace;

    protected override void OnDestroyed() => Global.LanguageChanged -= ShowPlace;

    protected override void OnStarted()
    {
        _picture = Ground.GetComponent<URLImage>();
        UIEventListener.Get(Click).onClick = _ => GoThere();
        MapBtn.OnClick = static _ => WorkWindows.Switch(UIDefine.eWorldNavigationPart);
        for (var i = 0; i < MostDots; i++) _dots.Add(UITools.AddChild(Dot.Transform.Parent!.Host, Dot).GetComponent<UISprite>()!);
    }

    private void ShowPlace() => (MapName.text, PlaceText.text) = (Global.GetLang(ConfigSettings.GetMapNameByCode(_map)), $"{_place.X}, {_place.Y}");

    /// <summary>The hero walks where the player has clicked.</summary>
    private void GoThere()
    {
        if (Global.Data.GameScene is not { Leader: { } leader } scene)
            return;
        var place = Ground.Transform.Parent!.InverseTransformPoint(Global.UICamera!.ScreenRay(UIPointer.lastTouchPosition).Origin) / (Radius / Reach);
        if (scene.AutoFindRoad(scene.MapCode, new Point(leader.cx + (int)(place.X * 100), leader.cy + (int)(place.Y * 100)), Errand.None))
            scene.ProcessAutoFindRoad();
    }

    protected override void OnUpdate()
    {
        if (Global.Data.GameScene is not { Leader: { } leader } scene || Global.CurrentMapData is not { MapWidth: > 0 } map)
            return;
        // Nobody is hurt here.
        Shield.SetActive(scene.IsInSafeRegion);
        if (_map != scene.MapCode)
        {
            (_map, _place) = (scene.MapCode, (-1, -1));
            _picture.OrNull()?.ShowImage($"NetImages/Map/above_{ConfigSettings.GetMapPicCodeByCode(_map)}.png");
            Around.ShowImage($"NetImages/Map/around_{ConfigSettings.GetMapPicCodeByCode(_map)}.png");
        }
        if (_place != (leader.cx / 100, leader.cy / 100))
        {
            _place = (leader.cx / 100, leader.cy / 100);
            ShowPlace();
        }
        var scale = Radius / Reach;
        var size = (int)(map.MapWidth / 100f * scale);
        if (_picture?.Texture is { } widget && widget.width != size)
        {
            widget.Resize(size, size);
            Around.Texture!.Resize(size * 3, size * 3);
        }
        Ground.Transform.LocalPosition = new Vector3(map.MapWidth / 200f - leader.cx / 100f, map.MapHeight / 200f - leader.cy / 100f, 0) * scale;
        Arrow.Transform.LocalEulerAngles = new Vector3(0, 0, -leader.YAngle);
        var count = 0;
        // Villagers are known from afar, others while they are in sight.
        foreach (var npc in map.CurrMapNpcs.Values) Mark(npc.PosX, npc.PosY, VillagerColor);
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite != leader && sprite.SpriteType != GSpriteTypes.NPC) Mark(sprite.cx, sprite.cy, sprite.SpriteType == GSpriteTypes.Monster ? MonsterColor : TeamBook.IsMate(sprite) ? MateColor : Color.White);
        for (; count < MostDots; count++) _dots[count].Host.SetActive(false);

        void Mark(int x, int y, Color color)
        {
            var way = new Vector3(x - leader.cx, y - leader.cy, 0) / 100;
            if (count == MostDots || way.Length() > Reach * 0.94f)
                return;
            var dot = _dots[count++];
            dot.Host.SetActive(true);
            (dot.Transform.LocalPosition, dot.color) = (way * scale, color);
        }
    }
}
