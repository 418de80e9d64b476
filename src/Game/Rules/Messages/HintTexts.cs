namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>A text that tells the player what went wrong.</summary>
public class ErrTextItem
{
    public string? Text;
    public uint TextColor;
    public int X;
    public int Y;
    public int Sort;
    public ShowGameInfoTypes type;
}

/// <summary>A number that floats up over the player, written in pictures.</summary>
public class ShowTextItem
{
    public int PicTextColor;
    public string? Text;
    public int NumType;
    public double NumVal;
    public int NumVal2;
    public int NumFormat;
}

/// <summary>A hint that waits for its turn, with the time it came.</summary>
public class HintTextdata(string msg, int msgID)
{
    private static int _nextSequenceNumber;

    /// <summary>Lines of one moment keep their order by it.</summary>
    internal readonly int SequenceNumber = _nextSequenceNumber++;

    public long Ticks = Global.GetCorrectLocalTime();
    public string Msg = msg;
    public int msgID = msgID;
}
