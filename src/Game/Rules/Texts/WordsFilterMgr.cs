namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What became of a text that was looked through for banned words.</summary>
public sealed class ExecWordsFilterEventArgs : EventArgs
{
    public int ret, is_lost;

    /// <summary>1 when the text holds a banned word.</summary>
    public int is_dirty;

    /// <summary>The text with those words masked.</summary>
    public string msg = "";
}

public delegate void CheckWordsResultEventHandler(object? sender, ExecWordsFilterEventArgs e);

/// <summary>Looks a text through before others may read it. The answer comes through a callback, within the call.</summary>
public static class WordsFilterMgr
{
    public static void ExecWordsFilter(string text, CheckWordsResultEventHandler? callback)
    {
        var isDirty = Global.IncludeReplaceFilterFileds(text);
        callback?.Invoke(text, new ExecWordsFilterEventArgs { is_dirty = isDirty ? 1 : 0, msg = isDirty ? Global.ReplaceFilterFileds(text) : text });
    }
}
