namespace Dawnmere.Game;

/// <summary>A progress bar with a caption.</summary>
public class GImgProgressBar : PercentBar
{
    public UILabel? uiLabel;

    [NotSerialized] public double StartPersent, EndPersent;

    private string _ProgessText = "";

    public double BodyWidth { get; set; }

    public double BodyHeight { get; set; }

    public string ProgessText
    {
        get => uiLabel.OrNull()?.text ?? _ProgessText;
        set
        {
            if (_ProgessText == value)
                return;
            _ProgessText = value;
            if (uiLabel.Exists())
                uiLabel.text = value;
        }
    }

    /// <summary>Animates the bar from one value to another. A value above 1 fills the bar and starts again from empty, for example after a
    /// level-up. At the end of such an animation the bar is full.</summary>
    public void TweenPercent(double startPersent, double endPersent, double timeBySec)
    {
        KyAudioManager.Instance.PlaySound("ShouHuExpup");
        StartPersent = startPersent;
        EndPersent = endPersent;
        Play(timeBySec, progress =>
        {
            Percent = progress < 1 ? (float)((StartPersent + (EndPersent - StartPersent) * progress) % 1) : Math.Min(EndPersent, 1);
            return progress >= 1;
        });
    }
}
