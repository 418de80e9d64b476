using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Covers something for a while: the cover shrinks, or grows, and the seconds that are left stand on it.</summary>
public class CDTimeMask : Behaviour
{
    public delegate void OnTimeCountDownEndHandle(CDTimeMask sender);

    private const float UpdateInterval = 0.05f;

    public UISprite? Image;
    public UILabel? CDLbl;

    /// <summary>Seen when the time is over.</summary>
    public SceneObject? DoneObj;

    /// <summary>For the owner.</summary>
    public SceneObject? RootObj;

    [NotSerialized] public OnTimeCountDownEndHandle? OnTimeCountDownEnd;

    /// <summary>Seconds in all, and those that had passed before the start.</summary>
    public double Duration, PassTime;

    /// <summary>The cover grows.</summary>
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
        var left = Duration - PassTime - (GameTime.RealTime - _startTime);
        if (left <= 0)
            End();
        else
            Show(CDLbl.Exists() ? left.ToString("f1", CultureInfo.InvariantCulture) : "",
                (float)((IsAdd ? Duration - left : left) / Duration), done: false);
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
