using System.Diagnostics.CodeAnalysis;

namespace ZaVidaRideva.GameFramework.Logic;

// Short hints for the player that float up. The world screen shows them one at a time.
public static partial class Super
{
    /// <summary>Queued hints by their text. No queue in it is empty.</summary>
    public static readonly Dictionary<string, Queue<HintTextdata>> goodsHintDict = [];

    /// <summary>Queues the text with this id.</summary>
    public static void HintMainText(int id, params object?[] values)
    {
        if (ConfigMessageText.Instance.GetMessageTextVODataById(id) is { } row)
            HintMainText(Global.substitute(Global.GetLang(row.Text), values), 10, 3, id);
    }

    /// <summary>Queues a hint. If there are too many texts, or too many copies of this text, the oldest one is dropped.</summary>
    public static void HintMainText(string text, int maxCount = 10, int singleMax = 3, int msgID = 0)
    {
        if (text.Length == 0)
            return;
        if (!goodsHintDict.TryGetValue(text, out var copies))
        {
            if (maxCount > 0 && goodsHintDict.Count >= maxCount)
                goodsHintDict.Remove(goodsHintDict.MinBy(static entry => entry.Value.Peek().Ticks).Key);
            goodsHintDict[text] = copies = new Queue<HintTextdata>();
        }
        if (copies.Count > 0 && copies.Count >= singleMax)
            copies.Dequeue();
        copies.Enqueue(new HintTextdata(text, msgID));
    }

    /// <summary>Takes the oldest hint out of the queue. Returns false if there is none.</summary>
    internal static bool TryTakeHint([NotNullWhen(true)] out HintTextdata? hint)
    {
        hint = null;
        if (goodsHintDict.Count == 0)
            return false;
        var (text, copies) = goodsHintDict.MinBy(static entry => entry.Value.Peek().SequenceNumber);
        hint = copies.Dequeue();
        if (copies.Count == 0)
            goodsHintDict.Remove(text);
        return true;
    }
}
