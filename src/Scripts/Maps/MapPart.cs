using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Maps;

/// <summary>Map window: the current map with its NPCs, gates and monsters. The player can send the hero there.</summary>
public sealed class MapPart : DockedWindow
{
    private const int ShowRouteEvent = 2, HideRouteEvent = 4;

    public MapView View = null!;
    public Repeater Rows = null!;
    public UILabel MapName = null!;

    private long _openedAt;

    /// <summary>Whether the hero is still in the fight in which the window was opened.</summary>
    private bool _wasOpenedInFight;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        _openedAt = Global.GetCorrectLocalTime();
        _wasOpenedInFight = true;
        var map = Global.Data.roleData!.MapCode;
        MapName.text = Global.GetLang(ConfigSettings.GetMapNameByCode(map));
        View.Show(map);
    }

    public override void OnExit() => UIManager.Close(UIDefine.eWorldNavigationInfoPart);

    /// <summary>Closes the map when the hero is hit, so that the player sees the fight. Not during auto-fight or if he opened the map in
    /// this fight.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        var leader = Global.Data.GameScene?.Leader;
        _wasOpenedInFight &= leader is { FightState: > 0 };
        if (leader is { VLife: <= 0 }) Close();
        else if (_wasOpenedInFight || Global.IsAutoFighting()) _openedAt = Global.GetCorrectLocalTime();
        else if (leader?.LastInjuredTicks > _openedAt) Close();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        View.PlacesChanged = ListPlaces;
        View.PlaceClicked = static (place, position) =>
        {
            // An open panel would keep showing the old place.
            UIManager.Close(UIDefine.eWorldNavigationInfoPart);
            UIManager.Instance.OpenUI(UIDefine.eWorldNavigationInfoPart, place, position);
        };
        RegisterUIEvent(EventType.WorldNavigationPartRefresh, e =>
        {
            if ((e as DefaultEventObject)?.Read<int>() is ShowRouteEvent) View.ShowRoute();
            else if ((e as DefaultEventObject)?.Read<int>() is HideRouteEvent) View.HideRoute();
        });
    }

    private void ListPlaces(List<MapPlace> places)
    {
        var listed = places.FindAll(static place => place.Kind is MapPlaceKind.Npc or MapPlaceKind.Gate);
        foreach (var (i, row) in Rows.Show<MapMarker>(listed.Count).Index()) row.Show(listed[i], static place => place.Travel());
    }
}
