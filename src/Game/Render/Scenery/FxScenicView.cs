using System.Collections;

namespace Dawnmere.Game;

/// <summary>A place with a view: whoever comes to stand there looks out with the eye for some seconds, or until he goes on or does anything else.</summary>
public sealed class FxScenicView : Behaviour
{
    private const float FarClip = 400;

    /// <summary>Seconds: who walks to and fro sees it once.</summary>
    private const double Cooldown = 90;

    /// <summary>Where the eye is, and where it looks.</summary>
    public Transform? viewpoint;

    public float fieldOfView = 45;
    public double seconds = 8;

    /// <summary>What is left of the land's light then, so that lamps shine.</summary>
    public Color lightFactor = Color.White;

    /// <summary>Only who has this quest looks out; 0 for everybody.</summary>
    [ForeignKey("SystemTasks")] public int Quest;

    /// <summary>A kind of monster that is not on the picture: its story is over, though another one stands there again. 0 for none.</summary>
    [ForeignKey("Monsters")] public int HiddenMonster;

    private readonly List<GSprite> _hidden = [];

    private bool _isLeaderInside;
    private double _nextViewTime;

    private bool IsOnCooldown => GameTime.Time < _nextViewTime;

    /// <summary>He walks, fights or lies there, or writes what he would not see.</summary>
    private static bool IsBusy => Global.Data.GameScene?.Leader
        is not { FightState: < 1, Action: GActions.Stand or >= GActions.Wenhao and <= GActions.Shuijiao } || UITextInput.selection != null;

    /// <summary>He has a window open, which the view would take from him, or is just closing it.</summary>
    private static bool IsReading =>
        UIManager.Instance.HasOpenQuestion || UIManager.Instance.Suppression.Has(SuppressedParts.Sound) || Input.IsAnythingDown;

    private bool HasQuest => Quest == 0 || Global.Data.roleData?.TaskDataList?.Exists(task => task.DoingTaskID == Quest) == true;

    private static bool IsLoading => !Global.Data.PlayGame || UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap);

    private bool CanStart => HasQuest && !IsBusy && !IsReading && !IsLoading;

    protected override void OnCreated() => Host.Layer = Layers.ByName("LeaderTrigger");

    protected override void OnTriggerEnter(Collider other)
    {
        _isLeaderInside = true;
        if (!IsOnCooldown) StartTask(ShowView());
    }

    protected override void OnTriggerExit(Collider other) => _isLeaderInside = false;

    protected override void OnDestroyed() => HideObstructions(false);

    private IEnumerator ShowView()
    {
        if (viewpoint == null || SceneObject.Find("scene")?.GetComponent<PlayerCamera>() is not { } camera)
            yield break;
        // Whoever has just told him to look has his ear first.
        while (_isLeaderInside && (!CanStart || camera.IsFocused)) yield return null;
        if (!_isLeaderInside || IsOnCooldown)
            yield break;
        _nextViewTime = GameTime.Time + Cooldown;
        HideObstructions(true);
        camera.FocusOnTarget(viewpoint.Position, viewpoint.Rotation, fieldOfView, FarClip);
        var day = Daylight.Now;
        var sun = Light.Main;
        var dusk = 0f;
        for (var end = GameTime.Time + seconds; GameTime.Time < end && _isLeaderInside && !IsBusy && !Input.IsAnythingDown;)
        {
            // As long as the eye is on its way.
            dusk = Math.Min(dusk + GameTime.Delta, 1);
            day.Apply(sun, Color.Lerp(Color.White, lightFactor, dusk));
            yield return null;
        }
        camera.ReleaseFocus();
        day.Apply(sun, Color.White);
        HideObstructions(false);
    }

    /// <summary>He may go on at any time.</summary>
    private void HideObstructions(bool isClear)
    {
        UIManager.Instance.Suppression.Set(this, SuppressedParts.Panels | SuppressedParts.Nameplates, isClear);
        foreach (var monster in _hidden)
            if (!monster.mDestroyed) monster.ShowObject();
        _hidden.Clear();
        if (isClear && HiddenMonster > 0)
            _hidden.AddRange(ObjectsManager.SpriteList.Values
                .Where(sprite => sprite is { SpriteType: GSpriteTypes.Monster, Visiblity: true } && sprite.ExtensionID == HiddenMonster));
        foreach (var monster in _hidden) monster.HideObject();
    }

    private readonly record struct Daylight(Color Sky, Color Fog, Color Ambient, Color GroundAmbient, Color Sun)
    {
        public static Daylight Now =>
            new(Atmosphere.Sky, Atmosphere.FogColor, Atmosphere.Ambient, Atmosphere.GroundAmbient, Light.Main?.Color ?? Color.White);

        public void Apply(Light? sun, Color part)
        {
            (Atmosphere.Sky, Atmosphere.FogColor, Atmosphere.Ambient, Atmosphere.GroundAmbient) = (Sky * part, Fog * part, Ambient * part,
                GroundAmbient * part);
            if (sun.Exists()) sun.Color = Sun * part;
        }
    }
}
