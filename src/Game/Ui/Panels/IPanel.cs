namespace UI;

/// <summary>What the stacks of open panels know of a panel.</summary>
public interface IPanel
{
    void SetPanelId(UIDefine id);

    UIDefine GetPanelId();

    void SetFullScreen(bool isFullScreen);

    void SetHideOther(bool isHideOther);

    /// <summary>Shows a blurred picture of the screen behind the panel; null shows none.</summary>
    void SetBlurBak(Texture? texture, SceneObject parent);

    /// <summary>Tells the panel of a movement that it has to wait for when it closes.</summary>
    void AddAnimation(AutomaticResetTweenToBeginning tween);

    /// <summary>Seconds between the wish to close and the end.</summary>
    float GetAnimationTime();

    bool IsFullScreen();

    bool IsHideOther();

    bool IsBlurBak();

    void SetDepth(int depth);

    int GetDepth();

    void SetObj(SceneObject obj);

    void SetLogic(ILogic logic);

    SceneObject GetObj();

    /// <summary>Begins to be shown, with what the opener passed.</summary>
    void Enter(object?[] args);

    void OnEnter(object?[] args);

    void OnExit();

    void Exit();

    void OnResume();

    void SetBackgroundSprite(UIColor? sprite, int fullScreen);

    void SetWindowPanel(UIPanel panel);

    UIPanel? GetWindowPanel();

    IPanel? GetParent();

    void SetParent(IPanel? parent);

    void SetModuleName(string name);
}
