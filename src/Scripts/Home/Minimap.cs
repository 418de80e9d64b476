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
    private const float ViewRange = 21;

    private const int MaxDots = 40, QuestMarkSize = 20, MapButtonSize = 26;

    /// <summary>The land is turned by half a right angle; signs stand upright.</summary>
    private static readonly float Diagonal = MathF.Sqrt(0.5f);

    public UILabel MapName = null!, PositionText = null!;
    public GButton MapBtn = null!;
    public SceneObject MapImage = null!, DotTemplate = null!, Arrow = null!, ClickArea = null!, SafeZoneIcon = null!;

    /// <summary>Where quests go on. What is farther away stands on the rim.</summary>
    public Repeater QuestMarks = null!;

    /// <summary>The country beyond the land.</summary>
    public URLImage Surroundings = null!;

    /// <summary>Units from the middle to the rim.</summary>
    public float Radius = 80;

    private static readonly Color NpcColor = new(0.46f, 0.9f, 0.27f), MonsterColor = new(0.95f, 0.35f, 0.25f), TeamMateColor = UITools.ParseColor("C77DFF");

    private readonly List<UISprite> _dots = [];
    private IReadOnlyList<QuestMarker> _quests = [];
    private List<UILabel> _questLabels = [];
    private URLImage? _loadedImage;
    private int _shownMap = -1;
    private (int X, int Y) _shownPosition = (-1, -1);

    protected override void OnCreated()
    {
        Global.LanguageChanged += ShowPosition;
        UIEventCenter.Instance.RegisterObserver(EventType.MapChangedSucceed, ShowMap);
    }

    protected override void OnDestroyed()
    {
        Global.LanguageChanged -= ShowPosition;
        UIEventCenter.Instance.UnRegisterObserver(EventType.MapChangedSucceed, ShowMap);
    }

    /// <summary>It was hidden meanwhile: the first picture of the new land shows nothing of the last one.</summary>
    protected override void OnEnabled()
    {
        if (_dots.Count > 0) Redraw();
    }

    protected override void OnStarted()
    {
        UIEventListener.Get(ClickArea).onClick = _ => WalkToClick();
        MapBtn.OnClick = static _ => WindowDock.Toggle(UIDefine.eWorldNavigationPart);
        for (var i = 0; i < MaxDots; i++) _dots.Add(UITools.AddChild(DotTemplate.Transform.Parent!.Host, DotTemplate).GetComponent<UISprite>()!);
    }

    /// <summary>Its pictures come while the land is still covered.</summary>
    private void ShowMap(EventObject? news)
    {
        if (Global.Data.GameScene is not { Leader: not null } scene || _shownMap == scene.MapCode)
            return;
        _shownMap = scene.MapCode;
        _shownPosition = (-1, -1);
        (_loadedImage ??= MapImage.GetComponent<URLImage>())?.ShowImage($"NetImages/Map/above_{ConfigSettings.GetMapPicCodeByCode(_shownMap)}.png");
        Surroundings.ShowImage($"NetImages/Map/around_{ConfigSettings.GetMapPicCodeByCode(_shownMap)}.png");
    }

    private void ShowPosition() => (MapName.text, PositionText.text) = (Global.GetLang(ConfigSettings.GetMapNameByCode(_shownMap)), $"{_shownPosition.X}, {_shownPosition.Y}");

    /// <summary>The hero walks where the player has clicked.</summary>
    private void WalkToClick()
    {
        if (Global.Data.GameScene?.Leader is not { } leader)
            return;
        var place = MapImage.Transform.Parent!.InverseTransformPoint(Global.UICamera!.ScreenRay(UIPointer.lastTouchPosition).Origin) / (Radius / ViewRange);
        MapPlace.WalkTo(new Point(leader.cx + (int)(place.X * 100), leader.cy + (int)(place.Y * 100)));
    }

    protected override void OnUpdate() => Redraw();

    private void Redraw()
    {
        if (Global.Data.GameScene is not { Leader: { } leader } scene || Global.CurrentMapData is not { MapWidth: > 0 } map)
            return;
        // Nobody is hurt here.
        SafeZoneIcon.SetActive(scene.IsInSafeRegion);
        ShowMap(null);
        if (_shownPosition != (leader.cx / 100, leader.cy / 100))
        {
            _shownPosition = (leader.cx / 100, leader.cy / 100);
            ShowPosition();
        }
        var scale = Radius / ViewRange;
        var size = (int)(map.MapWidth / 100f * scale);
        if (_loadedImage?.Texture is { } widget && widget.width != size)
        {
            widget.Resize(size, size);
            Surroundings.Texture!.Resize(size * 3, size * 3);
        }
        MapImage.Transform.LocalPosition = new Vector3(map.MapWidth / 200f - leader.cx / 100f, map.MapHeight / 200f - leader.cy / 100f, 0) * scale;
        Arrow.Transform.LocalEulerAngles = new Vector3(0, 0, -leader.YAngle);
        var count = 0;
        // Villagers are known from afar, others while they are in sight. What grows is no foe, and a pet nobody who has come near.
        foreach (var npc in map.CurrMapNpcs.Values) Mark(npc.PosX, npc.PosY, NpcColor);
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite != leader && sprite.SpriteType is not (GSpriteTypes.NPC or GSpriteTypes.Pet) && !Gathering.IsPlant(sprite))
                Mark(sprite.cx, sprite.cy, sprite.SpriteType == GSpriteTypes.Monster ? MonsterColor : TeamState.IsTeamMate(sprite) ? TeamMateColor : Color.White);
        for (; count < MaxDots; count++) _dots[count].Host.SetActive(false);
        PlaceQuestMarks(leader);

        void Mark(int x, int y, Color color)
        {
            var way = new Vector3(x - leader.cx, y - leader.cy, 0) / 100;
            if (count == MaxDots || way.Length() > ViewRange * 0.94f)
                return;
            var dot = _dots[count++];
            dot.Host.SetActive(true);
            dot.Transform.LocalPosition = way * scale;
            dot.color = color;
        }
    }

    private void PlaceQuestMarks(GSprite leader)
    {
        if (_quests != QuestMarker.Current)
        {
            _quests = QuestMarker.Current;
            _questLabels = QuestMarks.Show<UILabel>(_quests.Count);
            for (var i = 0; i < _questLabels.Count; i++)
            {
                var sign = _questLabels[i];
                sign.text = _quests[i].Sign;
                // The arrow at the hero's feet means the first.
                sign.Transform.LocalScale = new Vector3(i == 0 ? 1 : 0.8f);
                sign.Host.GetOrAddComponent<TooltipText>().GetText = () => DescribeQuests(sign);
                UIEventListener.Get(sign.Host).onClick = _ => QuestLog.Follow(_quests[_questLabels.IndexOf(sign)].Quest);
            }
        }
        for (var i = 0; i < _questLabels.Count; i++)
        {
            var way = new Vector2(_quests[i].Position.X - leader.cx, _quests[i].Position.Y - leader.cy) / 100 * (Radius / ViewRange);
            way = new Vector2(way.X - way.Y, way.X + way.Y) * Diagonal;
            // Beside the hero, not over him.
            if (way.Length() is > 0 and var length) way *= Math.Clamp(length, QuestMarkSize, Radius) / length;
            // The button for the large map lies on the rim, too.
            var button = MapBtn.Transform.LocalPosition - QuestMarks.Transform.LocalPosition;
            if (Vector2.Distance(way, new Vector2(button.X, button.Y)) < MapButtonSize) way *= 1 - MapButtonSize / Radius;
            _questLabels[i].Transform.LocalPosition = new Vector3(way, 0);
            // Of those that lie in one direction the first is enough.
            var isCovered = false;
            for (var j = 0; j < i && !isCovered; j++) isCovered = _questLabels[j].Host.ActiveSelf && Overlaps(_questLabels[i], _questLabels[j]);
            _questLabels[i].Host.SetActive(!isCovered);
        }
    }

    private string DescribeQuests(UILabel sign) => QuestMarker.Describe(_quests.Where((_, i) => Overlaps(_questLabels[i], sign)));

    private static bool Overlaps(UILabel sign, UILabel other) => Vector3.Distance(sign.Transform.LocalPosition, other.Transform.LocalPosition) < QuestMarkSize;
}
