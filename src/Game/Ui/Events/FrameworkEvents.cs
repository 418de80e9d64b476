namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>The next step of a process, such as the game update.</summary>
public class NextStepEventArgs : EventArgs
{
    public int StepType { get; set; }
    public int ID { get; set; }
    public object? Tag { get; set; }
}

/// <summary>An action of a pet.</summary>
public class PetEventArgs : EventArgs
{
    public int StepType { get; set; }
    public int ID { get; set; }
}

public delegate void NextStepEventHandler(object? sender, NextStepEventArgs e);

/// <summary>Called when a notification behind a red dot changes.</summary>
public delegate void ActivityTipEventHandler(int type, ActivityTipItem item);

public delegate void EventHandlerCallBack(object? sender);

/// <summary>Called to fill a list cell with other data.</summary>
public delegate void OnRefreshData(SceneObject cell, object? data);
