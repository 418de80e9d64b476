using System.Numerics;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>Round map of the hero's surroundings, rotated like the camera.</summary>
public sealed class Minimap : Behaviour
{
    /// <summary>Radius of the visible area, in metres.</summary>
    private const float ViewRange = 21;

    private const int MaxDots = 40, QuestMarkSize = 20, MapButtonSize = 26;

    /// <summary>Cosine of 45°, the angle by which the map is rotated. Quest marks stay upright.</summary>
    private static readonly float Diagonal = MathF.Sqrt(0.5f);

    public UILabel MapName = null!, PositionText = null!;
    public GButton MapBtn = null!;
    public SceneObject MapImage = null!, DotTemplate = null!, Arrow = null!, ClickArea = null!, SafeZoneIcon = null!;

    /// <summary>Marks of quest goals. Those outside the map are shown on its rim.</summary>
    public Repeater QuestMarks = null!;

    /// <summary>Image of the landscape around the map.</summary>
    public URLImage Surroundings = null!;

    /// <summary>Radius on the screen, in interface units.</summary>
    public float Radius = 80;

    private static readonly Color NpcColor = new(0.46f, 0.9f, 0.27f), MonsterColor = new(0.95f, 0.35f, 0.25f),
        TeamMateColor = UITools.ParseColor("C77DFF");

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

    /// <summary>Redraws at once, so that the first frame shows nothing of the last map.</summary>
    protected override void OnEnabled()
    {
        if (_dots.Count > 0) Redraw();
    }

    protected override void OnStarted()
    {
        UIEventListener.Get(ClickArea).onClick = _ => WalkToClick();
        MapBtn.OnClick = static _ => WindowDock.Toggle(UIDefine.eWorldNavigationPart);
        for (var i = 0; i < MaxDots; i++)
            _dots.Add(UITools.AddChild(DotTemplate.Transform.Parent!.Host, DotTemplate).GetComponent<UISprite>()!);
    }

    /// <summary>Loads the images of the current map if they are not shown yet. Called as soon as the map has changed, so that they arrive
    /// while the loading screen is still shown.</summary>
    private void ShowMap(EventObject? eventObject)
    {
        if (Global.Data.GameScene is not { Leader: not null } scene || _shownMap == scene.MapCode)
            return;
        _shownMap = scene.MapCode;
        _shownPosition = (-1, -1);
        var imageCode = ConfigSettings.GetMapPicCodeByCode(_shownMap);
        _loadedImage ??= MapImage.GetComponent<URLImage>();
        _loadedImage?.ShowImage($"NetImages/Map/above_{imageCode}.png");
        Surroundings.ShowImage($"NetImages/Map/around_{imageCode}.png");
    }

    private void ShowPosition()
    {
        MapName.text = Global.GetLang(ConfigSettings.GetMapNameByCode(_shownMap));
        PositionText.text = $"{_shownPosition.X}, {_shownPosition.Y}";
    }

    /// <summary>Sends the hero to the place that was clicked.</summary>
    private void WalkToClick()
    {
        if (Global.Data.GameScene?.Leader is not { } leader)
            return;
        var pointer = Global.UICamera!.ScreenRay(UIPointer.lastTouchPosition).Origin;
        var position = MapImage.Transform.Parent!.InverseTransformPoint(pointer) / (Radius / ViewRange);
        MapPlace.WalkTo(new Point(leader.cx + (int)(position.X * 100), leader.cy + (int)(position.Y * 100)));
    }

    protected override void OnUpdate() => Redraw();

    private void Redraw()
    {
        if (Global.Data.GameScene is not { Leader: { } leader } scene || Global.CurrentMapData is not { MapWidth: > 0 } map)
            return;
        SafeZoneIcon.SetActive(scene.IsInSafeRegion);
        ShowMap(null);
        if (_shownPosition != (leader.cx / 100, leader.cy / 100))
        {
            _shownPosition = (leader.cx / 100, leader.cy / 100);
            ShowPosition();
        }
        var scale = Radius / ViewRange;
        var size = (int)(map.MapWidth / 100f * scale);
        if (_loadedImage?.Texture is { } image && image.width != size)
        {
            image.Resize(size, size);
            Surroundings.Texture!.Resize(size * 3, size * 3);
        }
        var mapCenter = new Vector3(map.MapWidth / 2f - leader.cx, map.MapHeight / 2f - leader.cy, 0) / 100;
        MapImage.Transform.LocalPosition = mapCenter * scale;
        Arrow.Transform.LocalEulerAngles = new Vector3(0, 0, -leader.YAngle);
        var count = 0;
        // NPCs are known for the whole map, other sprites only while they are in sight. Plants and pets are left out.
        foreach (var npc in map.CurrMapNpcs.Values) Mark(npc.PosX, npc.PosY, NpcColor);
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite != leader && sprite.SpriteType is not (GSpriteTypes.NPC or GSpriteTypes.Pet) && !Gathering.IsPlant(sprite))
                Mark(sprite.cx, sprite.cy, ColorOf(sprite));
        for (; count < MaxDots; count++) _dots[count].Host.SetActive(false);
        PlaceQuestMarks(leader);

        void Mark(int x, int y, Color color)
        {
            var offset = new Vector3(x - leader.cx, y - leader.cy, 0) / 100;
            if (count == MaxDots || offset.Length() > ViewRange * 0.94f)
                return;
            var dot = _dots[count++];
            dot.Host.SetActive(true);
            dot.Transform.LocalPosition = offset * scale;
            dot.color = color;
        }
    }

    private static Color ColorOf(GSprite sprite)
    {
        if (sprite.SpriteType == GSpriteTypes.Monster)
            return MonsterColor;
        return TeamState.IsTeamMate(sprite) ? TeamMateColor : Color.White;
    }

    private void PlaceQuestMarks(GSprite leader)
    {
        if (_quests != QuestMarker.Current)
        {
            _quests = QuestMarker.Current;
            _questLabels = QuestMarks.Show<UILabel>(_quests.Count);
            for (var i = 0; i < _questLabels.Count; i++)
            {
                var label = _questLabels[i];
                label.text = _quests[i].Sign;
                // The first quest is the one that the arrow at the hero's feet points to.
                label.Transform.LocalScale = new Vector3(i == 0 ? 1 : 0.8f);
                label.Host.GetOrAddComponent<TooltipText>().GetText = () => DescribeQuests(label);
                UIEventListener.Get(label.Host).onClick = _ => QuestLog.Follow(_quests[_questLabels.IndexOf(label)].Quest);
            }
        }
        for (var i = 0; i < _questLabels.Count; i++)
        {
            var offset = new Vector2(_quests[i].Position.X - leader.cx, _quests[i].Position.Y - leader.cy) / 100 * (Radius / ViewRange);
            offset = new Vector2(offset.X - offset.Y, offset.X + offset.Y) * Diagonal;
            // Keep a nearby mark beside the hero, not on him.
            if (offset.Length() is > 0 and var distance) offset *= Math.Clamp(distance, QuestMarkSize, Radius) / distance;
            // Keep clear of the map button, which is also on the rim.
            var buttonPosition = MapBtn.Transform.LocalPosition - QuestMarks.Transform.LocalPosition;
            if (Vector2.Distance(offset, new Vector2(buttonPosition.X, buttonPosition.Y)) < MapButtonSize)
                offset *= 1 - MapButtonSize / Radius;
            _questLabels[i].Transform.LocalPosition = new Vector3(offset, 0);
            // Hide marks that would overlap an earlier one.
            var isCovered = false;
            for (var j = 0; j < i && !isCovered; j++)
                isCovered = _questLabels[j].Host.ActiveSelf && Overlaps(_questLabels[i], _questLabels[j]);
            _questLabels[i].Host.SetActive(!isCovered);
        }
    }

    private string DescribeQuests(UILabel label) => QuestMarker.Describe(_quests.Where((_, i) => Overlaps(_questLabels[i], label)));

    private static bool Overlaps(UILabel label, UILabel other) =>
        Vector3.Distance(label.Transform.LocalPosition, other.Transform.LocalPosition) < QuestMarkSize;
}
