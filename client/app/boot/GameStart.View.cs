/*
 * Builds and runs the launch screen. InitView has to come first: it copies the prefab, finds the
 * parts by name and leaves dialog and notices hidden. After that, ShowProgress and the dialog
 * methods serve the update and the entry into the game. One dialog serves for all questions, so a
 * new question takes the place of the one before. RemoveView takes the screen down and returns the
 * borrowed video texture.
 */
using System.Globalization;
using Engine;
using Q7B3.Res;
using Q7B3.UI;
using Utility.Skeletal2D;

namespace Q7B3;

// What the player sees: a line of text, the progress and one dialog for all questions.
public partial class GameStart
{
    const string View = "UI/Prefabs/GameStart/GUI_GameStart";
    const string TabletBackground = "UI/Prefabs/Skeletal2D/Skeletal2D_Tablet", WideBackground = "UI/Prefabs/Skeletal2D/Skeletal2D_Widescreen";

    Transform m_PanelCanvas = null!;
    SceneObject m_GameStartUIObj = null!;
    B3Text m_InfoText = null!;
    Slider m_ProgressBar = null!;

    void InitView()
    {
        m_PanelCanvas = Scene.Find("UIRoot")!.Transform.Find("RootCanvas/Panel_Canvas")!;
        m_GameStartUIObj = Copy(ResManager.Instance.Load<SceneObject>(View)!, m_PanelCanvas);
        UILink parts = m_GameStartUIObj.GetComponent<UILink>()!;
        m_InfoText = Need<B3Text>(parts, "InfoText");
        m_ProgressBar = Need<Slider>(parts, "ProgressBar");

        // Dialog parts other than the frame are required, whereas the notices, the video and the
        // background may be missing.
        InitDialog(parts);
        InitNotices(parts);
        InitVideo(parts.Get<RawImage>("VideoImage"));
        ShowBackground();
        if (GameSettingIni.Instance.GetInt("iGreyStatus") == 1) EffectGreyScreen.TurnGrey(Scene.Find("Camera")!.GetComponent<Camera>());
    }

    /// <summary>Without these nobody could be told anything.</summary>
    static T Need<T>(UILink parts, string name) where T : Component =>
        parts.Get<T>(name).Living() ?? throw new InvalidDataException($"{View} has no {typeof(T).Name} \"{name}\"");

    void RemoveView()
    {
        DestroyNow(m_GameStartUIObj);
        DestroyNow(m_Background);
        if (m_RT != null) m_RT.GiveBack();
        // Forgotten after it is returned, so that a second call can't give the same texture back
        // twice.
        m_RT = null;
    }

    void ShowProgress(string info, float progress)
    {
        m_InfoText.Text = info;
        m_ProgressBar.Value = progress;
    }

    RenderTexture? m_RT;

    void InitVideo(RawImage? surface)
    {
        if (surface == null) return;

        Rect size = surface.Transform.Rect;
        // A surface that has no size yet would ask for a texture of 0 pixels, so each side is at
        // least 1.
        surface.Texture = m_RT = RenderTexture.Borrow(new() { Width = Math.Max(1, (int)size.width), Height = Math.Max(1, (int)size.height), Format = PixelFormat.Srgb8 });
        if (surface.Owner.GetComponent<VideoPlayer>() is { } player) player.Target = m_RT;
    }

    SceneObject? m_Background;

    void ShowBackground()
    {
        // The limit lies between 4:3 and 16:9: 1024 by 768 gives 1.33 and the tablet picture, 1920
        // by 1080 gives 1.78 and the wide one. Without the cast the division would be one of whole
        // numbers, and 1920 by 1080 would come out as 1.
        string path = (float)Device.Width / Device.Height < 5f / 3 ? TabletBackground : WideBackground;
        SceneObject? template = ResManager.Instance.Load<SceneObject>(path);
        // The background is only decoration, so the launch goes on without it.
        if (template == null) return;

        m_Background = Copy(template, m_PanelCanvas);
        m_Background.Name = "GameStartBG";
        // The launch view was put on the canvas earlier; the background must move to the front of
        // the list of children so as not to cover it.
        m_Background.Transform.Index = 0;
        if (m_Background.GetComponent<Skeletal2DUIPlayChain>() is { } chain) chain.Enabled = false;
        m_Background.GetComponent<Skeleton>()?.SetAnimation(0, "stand2", true);
    }

    // The notices about health and age. An edition may come without them.

    B3Text? m_HealthText;
    Transform? m_AgeTips, m_PanelAgeNotice;
    B3Image? m_BGMaskImage;

    void InitNotices(UILink parts)
    {
        m_HealthText = parts.Get<B3Text>("Text_healthText");
        m_AgeTips = parts.Get<Transform>("AgeTips");
        m_PanelAgeNotice = parts.Get<Transform>("PanelAgeNotice");
        m_BGMaskImage = parts.Get<B3Image>("BGMaskImage");
        Listen(parts.Get<B3Button>("BtnAge"), () => ShowAgeTip(true));
        Listen(parts.Get<B3Button>("BtnClose"), () => ShowAgeTip(false));
        // Stays hidden until CheckReviewAndUpdate has decided whether to show it.
        EnableHealthContent(false);
    }

    public void EnableHealthContent(bool enable)
    {
        Show(m_HealthText, enable);
        Show(m_AgeTips, enable);
    }

    public void ShowAgeTip(bool show)
    {
        Show(m_BGMaskImage, show);
        Show(m_PanelAgeNotice, show);
    }

    /// <summary>
    /// EnterGame polls this before it changes the scene. An edition without the panel counts as
    /// closed, so it doesn't wait.
    /// </summary>
    bool IsAgeTipOpen => m_PanelAgeNotice != null && m_PanelAgeNotice.Owner.Active;

    static void Show(Component? part, bool show)
    {
        if (part != null) part.Owner.Active = show;
    }

    static void Listen(B3Button? button, Action click)
    {
        if (button == null) return;

        // Leaves the given action as the only listener, whatever was attached before.
        button.RemoveAllListeners();
        button.Clicked.Add(click);
    }

    // The dialog stays until a listener hides it.

    Transform? m_Dialog;
    B3Text m_DialogText = null!;
    B3Button m_SubmitBtn = null!, m_CancelBtn = null!, m_RetryBtn = null!;

    void InitDialog(UILink parts)
    {
        m_Dialog = parts.Get<Transform>("Dialog");
        m_DialogText = Need<B3Text>(parts, "DialogContentText");
        m_SubmitBtn = Need<B3Button>(parts, "BtnSubmit");
        m_CancelBtn = Need<B3Button>(parts, "BtnCancel");
        m_RetryBtn = Need<B3Button>(parts, "BtnRetry");
        // The object is switched on once and stays on; from here ShowDialog and ClosePanel show
        // and hide it by its scale alone.
        Show(m_Dialog, true);
        ClosePanel();
    }

    public void ShowConfirmPanel(string message, Action submit, Action cancel) => ShowDialog(message, submit, cancel, null);

    public void ShowSingleSubmitBtnPanel(string message, Action submit) => ShowDialog(message, submit, null, null);

    public void ShowRetryPanel(string message, Action retry, Action submit) => ShowDialog(message, submit, null, retry);

    /// <summary>
    /// Replaces text and actions of a question that may still be open; its actions are then gone
    /// and won't run. A null action means that the button isn't offered.
    /// </summary>
    void ShowDialog(string message, Action submit, Action? cancel, Action? retry)
    {
        if (m_Dialog != null) m_Dialog.LocalScale = Vector3.one;
        m_DialogText.Text = message;
        ShowButton(m_SubmitBtn, submit);
        ShowButton(m_CancelBtn, cancel);
        ShowButton(m_RetryBtn, retry);
    }

    static void ShowButton(B3Button button, Action? click)
    {
        button.Owner.Active = click != null;
        // Otherwise a press would also answer the questions asked earlier with the same button.
        button.RemoveAllListeners();
        if (click != null) button.Clicked.Add(click);
    }

    public void ClosePanel()
    {
        if (m_Dialog != null) m_Dialog.LocalScale = Vector3.zero;
    }

    /// <summary>
    /// Only adapts ClosePanel to the signature of the updater's event.
    /// </summary>
    void CloseDialog(object? sender, EventArgs e) => ClosePanel();

    static readonly string[] sizes = ["B", "KB", "MB", "GB", "TB"];

    /// <param name="size">Bytes.</param>
    /// <param name="whole">Without decimals, of which there are two at most.</param>
    public static string FormatDownloadSize(double size, bool whole)
    {
        // Covers negative sizes as well, which the loop below would leave in bytes.
        if (size <= 0) return "0B";

        int unit = 0;
        // 1572864 bytes are divided twice and give 1.5 in MB. The loop stops at the last unit, so
        // larger sizes stay in TB with a number above 1024.
        for (; size >= 1024 && unit < sizes.Length - 1; unit++) size /= 1024;
        // Rounding comes after the unit is chosen, so 1048575 bytes read "1024KB" and not "1MB".
        size = Math.Round(size, 2);
        // For 1.5 MB this gives "1.5MB", or "1MB" if whole, since decimals are cut off and not
        // rounded. The invariant culture keeps the point as the separator in every language.
        return (whole ? Math.Truncate(size) : size).ToString(CultureInfo.InvariantCulture) + sizes[unit];
    }
}
