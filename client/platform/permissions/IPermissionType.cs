/*
 * Holds a permission's number and the four texts of its settings dialog. The Set methods refuse
 * null or empty texts, while the properties themselves take what they are given.
 */
namespace VTPublic.Permission;

/// <summary>Something that the phone protects, with the texts of the dialog that leads to its settings.</summary>
public abstract class IPermissionType
{
    string cancel = "取消";
    string confirm = "确定";

    /// <summary>
    /// Also part of the key under which Permission remembers that it has asked, so a changed number
    /// forgets that.
    /// </summary>
    public abstract int Type { get; }
    public abstract string Title { get; set; }
    public abstract string Message { get; set; }
    public virtual string Cancel { get => cancel; set => cancel = value; }
    public virtual string Confirm { get => confirm; set => confirm = value; }

    public virtual void SetTitle(string title) => Title = NotEmpty(title);

    public virtual void SetMessage(string message) => Message = NotEmpty(message);

    public virtual void SetCancel(string content) => Cancel = NotEmpty(content);

    public virtual void SetConfirm(string content) => Confirm = NotEmpty(content);

    /// <summary>
    /// Throws before the property is assigned, so the earlier text stays.
    /// </summary>
    static string NotEmpty(string text) => string.IsNullOrEmpty(text) ? throw new ArgumentException(text) : text;
}
