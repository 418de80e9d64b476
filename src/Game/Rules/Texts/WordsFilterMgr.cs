namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Result of a check for banned words.</summary>
public sealed class ExecWordsFilterEventArgs : EventArgs
{
    public int ret, is_lost;

    /// <summary>1 if the text contains a banned word.</summary>
    public int is_dirty;

    /// <summary>The text with its banned words masked.</summary>
    public string msg = "";
}

public delegate void CheckWordsResultEventHandler(object? sender, ExecWordsFilterEventArgs e);

/// <summary>Checks a text for banned words before other players can read it. The callback runs within the call.</summary>
public static class WordsFilterMgr
{
    public static void ExecWordsFilter(string text, CheckWordsResultEventHandler? callback)
    {
        var isDirty = Global.IncludeReplaceFilterFileds(text);
        callback?.Invoke(text, new ExecWordsFilterEventArgs
        {
            is_dirty = isDirty ? 1 : 0,
            msg = isDirty ? Global.ReplaceFilterFileds(text) : text,
        });
    }
}
