using System.Globalization;

namespace Dawnmere.Game;

/// <summary>A countdown overlay, for example for a cooldown. It shrinks or grows, and shows the remaining seconds.</summary>
public class CDTimeMask : Behaviour
{
    public delegate void OnTimeCountDownEndHandle(CDTimeMask sender);

    private const float UpdateInterval = 0.05f;

    public UISprite? Image;
    public UILabel? CDLbl;

    /// <summary>Visible when the countdown has ended.</summary>
    public SceneObject? DoneObj;

    /// <summary>Set and used by the owner only.</summary>
    public SceneObject? RootObj;

    [NotSerialized] public OnTimeCountDownEndHandle? OnTimeCountDownEnd;

    /// <summary>Total length, and the part that had passed before the start, in seconds.</summary>
    public double Duration, PassTime;

    /// <summary>Whether the overlay grows instead of shrinking.</summary>
    public bool IsAdd;

    private double _startTime;

    public void Init() => Show("", 0, done: false);

    public void StartTime()
    {
        _startTime = GameTime.RealTime;
        EngineUtils.SetActive(DoneObj, false);
        CancelCall(CountDown);
        CallRepeating(CountDown, UpdateInterval, UpdateInterval);
        CountDown();
    }

    public void StopTime()
    {
        CancelCall(CountDown);
        Show("", 0, done: true);
    }

    public virtual void End()
    {
        CancelCall(CountDown);
        Show("", IsAdd ? 1 : 0, done: true);
        OnTimeCountDownEnd?.Invoke(this);
    }

    public virtual void CountDown()
    {
        var remaining = Duration - PassTime - (GameTime.RealTime - _startTime);
        if (remaining <= 0)
            End();
        else
            Show(CDLbl.Exists() ? remaining.ToString("f1", CultureInfo.InvariantCulture) : "",
                (float)((IsAdd ? Duration - remaining : remaining) / Duration), done: false);
    }

    private void Show(string text, float fill, bool done)
    {
        if (CDLbl.Exists())
            CDLbl.text = text;
        if (Image.Exists())
            Image.fillAmount = fill;
        EngineUtils.SetActive(DoneObj, done);
    }
}
