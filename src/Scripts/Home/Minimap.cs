using System.Numerics;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>The land around the hero, seen from above and turned like the screen.</summary>
public sealed class Minimap : Behaviour
{
    /// <summary>Metres from the middle to the rim.</summary>
    private const float Reach = 21;

    private const int MostDots = 40, SignSize = 20, ButtonRoom = 26;

    /// <summary>The land is turned by half a right angle; signs stand upright.</summary>
    private static readonly float Slant = MathF.Sqrt(0.5f);

    public UILabel MapName = null!, PlaceText = null!;
    public GButton MapBtn = null!;
    public SceneObject Ground = null!, Dot = null!, Arrow = null!, Click = null!, Shield = null!;

    /// <summary>Where quests go on. What is farther away stands on the rim.</summary>
    public Repeater Signs = null!;

    /// <summary>The country beyond the land.</summary>
    public URLImage Around = null!;

    /// <summary>Units from the middle to the rim.</summary>
    public float Radius = 80;

    private static readonly Color VillagerColor = new(0.46f, 0.9f, 0.27f), MonsterColor = new(0.95f, 0.35f, 0.25f), MateColor = UITools.ParseColor("C77DFF");

    private readonly List<UISprite> _dots = [];
    private IReadOnlyList<QuestMarker> _quests = [];
    private List<UILabel> _signs = [];
    private URLImage? _picture;
    private int _map = -1;
    private (int X, int Y) _place = (-1, -1);

    protected override void OnCreated()
    {
        Global.LanguageChanged += ShowPlace;
        UIEventCenter.Instance.RegisterObserver(EventType.MapChangedSucceed, ShowLand);
    }

    protected override void OnDestroyed()
    {
        Global.LanguageChanged -= ShowPlace;
        UIEventCenter.Instance.UnRegisterObserver(EventType.MapChangedSucceed, ShowLand);
    }

    /// <summary>It was hidden meanwhile: the first picture of the new land shows nothing of the last one.</summary>
    protected override void OnEnabled()
    {
        if (_dots.Count > 0) Draw();
    }

    protected override void OnStarted()
    {
        UIEventListener.Get(Click).onClick = _ => GoThere();
        MapBtn.OnClick = static _ => WindowDock.Switch(UIDefine.eWorldNavigationPart);
        for (var i = 0; i < MostDots; i++) _dots.Add(UITools.AddChild(Dot.Transform.Parent!.Host, Dot).GetComponent<UISprite>()!);
    }

    /// <summary>Its pictures come while the land is still covered.</summary>
    private void ShowLand(EventObject? news)
    {
        if (Global.Data.GameScene is not { Leader: not null } scene || _map == scene.MapCode)
            return;
        _map = scene.MapCode;
        _place = (-1, -1);
        (_picture ??= Ground.GetComponent<URLImage>())?.ShowImage($"NetImages/Map/above_{ConfigSettings.GetMapPicCodeByCode(_map)}.png");
        Around.ShowImage($"NetImages/Map/around_{ConfigSettings.GetMapPicCodeByCode(_map)}.png");
    }

    private void ShowPlace() => (MapName.text, PlaceText.text) = (Global.GetLang(ConfigSettings.GetMapNameByCode(_map)), $"{_place.X}, {_place.Y}");

    /// <summary>The hero walks where the player has clicked.</summary>
    private void GoThere()
    {
        if (Global.Data.GameScene?.Leader is not { } leader)
            return;
        var place = Ground.Transform.Parent!.InverseTransformPoint(Global.UICamera!.ScreenRay(UIPointer.lastTouchPosition).Origin) / (Radius / Reach);
        MapPlace.GoTo(new Point(leader.cx + (int)(place.X * 100), leader.cy + (int)(place.Y * 100)));
    }

    protected override void OnUpdate() => Draw();

    private void Draw()
    {
        if (Global.Data.GameScene is not { Leader: { } leader } scene || Global.CurrentMapData is not { MapWidth: > 0 } map)
            return;
        // Nobody is hurt here.
        Shield.SetActive(scene.IsInSafeRegion);
        ShowLand(null);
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
        // Villagers are known from afar, others while they are in sight. What grows is no foe, and a pet nobody who has come near.
        foreach (var npc in map.CurrMapNpcs.Values) Mark(npc.PosX, npc.PosY, VillagerColor);
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite != leader && sprite.SpriteType is not (GSpriteTypes.NPC or GSpriteTypes.Pet) && !Gathering.IsPlant(sprite))
                Mark(sprite.cx, sprite.cy, sprite.SpriteType == GSpriteTypes.Monster ? MonsterColor : TeamState.IsMate(sprite) ? MateColor : Color.White);
        for (; count < MostDots; count++) _dots[count].Host.SetActive(false);
        PlaceSigns(leader);

        void Mark(int x, int y, Color color)
        {
            var way = new Vector3(x - leader.cx, y - leader.cy, 0) / 100;
            if (count == MostDots || way.Length() > Reach * 0.94f)
                return;
            var dot = _dots[count++];
            dot.Host.SetActive(true);
            dot.Transform.LocalPosition = way * scale;
            dot.color = color;
        }
    }

    private void PlaceSigns(GSprite leader)
    {
        if (_quests != QuestMarker.Here)
        {
            _quests = QuestMarker.Here;
            _signs = Signs.Show<UILabel>(_quests.Count);
            for (var i = 0; i < _signs.Count; i++)
            {
                var sign = _signs[i];
                sign.text = _quests[i].Sign;
                // The arrow at the hero's feet means the first.
                sign.Transform.LocalScale = new Vector3(i == 0 ? 1 : 0.8f);
                sign.Host.GetOrAddComponent<TooltipText>().Say = () => Tell(sign);
                UIEventListener.Get(sign.Host).onClick = _ => QuestLog.Follow(_quests[_signs.IndexOf(sign)].Quest);
            }
        }
        for (var i = 0; i < _signs.Count; i++)
        {
            var way = new Vector2(_quests[i].At.X - leader.cx, _quests[i].At.Y - leader.cy) / 100 * (Radius / Reach);
            way = new Vector2(way.X - way.Y, way.X + way.Y) * Slant;
            // Beside the hero, not over him.
            if (way.Length() is > 0 and var length) way *= Math.Clamp(length, SignSize, Radius) / length;
            // The button for the large map lies on the rim, too.
            var button = MapBtn.Transform.LocalPosition - Signs.Transform.LocalPosition;
            if (Vector2.Distance(way, new Vector2(button.X, button.Y)) < ButtonRoom) way *= 1 - ButtonRoom / Radius;
            _signs[i].Transform.LocalPosition = new Vector3(way, 0);
            // Of those that lie in one direction the first is enough.
            var isCovered = false;
            for (var j = 0; j < i && !isCovered; j++) isCovered = _signs[j].Host.ActiveSelf && IsCovered(_signs[i], _signs[j]);
            _signs[i].Host.SetActive(!isCovered);
        }
    }

    private string Tell(UILabel sign) => QuestMarker.Tell(_quests.Where((_, i) => IsCovered(_signs[i], sign)));

    private static bool IsCovered(UILabel sign, UILabel other) => Vector3.Distance(sign.Transform.LocalPosition, other.Transform.LocalPosition) < SignSize;
}
