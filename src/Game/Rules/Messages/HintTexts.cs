namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>An error message for the player.</summary>
public class ErrTextItem
{
    public string? Text;
    public uint TextColor;
    public int X;
    public int Y;
    public int Sort;
    public ShowGameInfoTypes type;
}

/// <summary>A number that floats up above the character. It consists of images.</summary>
public class ShowTextItem
{
    public int PicTextColor;
    public string? Text;
    public int NumType;
    public double NumVal;
    public int NumVal2;
    public int NumFormat;
}

/// <summary>A hint in the queue, with the time at which it was added.</summary>
public class HintTextdata(string msg, int msgID)
{
    private static int _nextSequenceNumber;

    /// <summary>Keeps the order of hints that were added at the same time.</summary>
    internal readonly int SequenceNumber = _nextSequenceNumber++;

    public long Ticks = Global.GetCorrectLocalTime();
    public string Msg = msg;
    public int msgID = msgID;
}
