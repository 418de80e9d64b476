namespace UI;

/// <summary>A panel, as seen by <see cref="PanelStack"/>.</summary>
public interface IPanel
{
    void SetPanelId(UIDefine id);

    UIDefine GetPanelId();

    void SetFullScreen(bool isFullScreen);

    void SetHideOther(bool isHideOther);

    /// <summary>Shows a blurred screenshot behind the panel, or none if the texture is null.</summary>
    void SetBlurBak(Texture? texture, SceneObject parent);

    /// <summary>Registers an animation that must end before the panel closes.</summary>
    void AddAnimation(AutomaticResetTweenToBeginning tween);

    /// <summary>Returns the length of the closing animation in seconds.</summary>
    float GetAnimationTime();

    bool IsFullScreen();

    bool IsHideOther();

    bool IsBlurBak();

    void SetDepth(int depth);

    int GetDepth();

    void SetObj(SceneObject obj);

    void SetLogic(ILogic logic);

    SceneObject GetObj();

    /// <summary>Called when the panel is shown, with the arguments of the caller.</summary>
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
