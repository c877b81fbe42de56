/*
 * Builds the permission objects that Permission takes. Each concrete class hands its number and
 * default texts to PermissionKind, and the Get overloads build on one another to replace those
 * texts. The numbers are cast to AndroidPermission.PermissionType, so the two lists have to change
 * together.
 */
namespace VTPublic.Permission;

/// <summary>Makes a kind of permission, with its own texts or the game's.</summary>
public static class PermissionType
{
    public static T Get<T>() where T : IPermissionType, new() => new();

    /// <summary>
    /// A null or empty text throws an ArgumentException from the setter, and the caller gets no
    /// object.
    /// </summary>
    public static T Get<T>(string title, string message) where T : IPermissionType, new()
    {
        T kind = Get<T>();
        kind.SetTitle(title);
        kind.SetMessage(message);
        return kind;
    }

    /// <summary>
    /// Replaces the button captions too; the shorter overloads keep the defaults of
    /// IPermissionType.
    /// </summary>
    public static T Get<T>(string title, string message, string cancel, string confirm) where T : IPermissionType, new()
    {
        T kind = Get<T>(title, message);
        kind.SetCancel(cancel);
        kind.SetConfirm(confirm);
        return kind;
    }
}

public abstract class PermissionKind(int type, string title, string message) : IPermissionType
{
    public override int Type => type;
    public override string Title { get; set; } = title;
    public override string Message { get; set; } = message;
}

public class LocationServicesPermission() : PermissionKind(1, "定位服务权限未开启", "定位服务权限未开启，请进入应用打开开关,开启定位服务");

public class ContactsPermission() : PermissionKind(2, "通讯录权限未开启", "通讯录权限未开启，请进入应用打开开关,开启通讯录");

public class CalendarPermission() : PermissionKind(3, "日历权限未开启", "定位日历权限未开启，请进入应用打开开关,开启日历");

/// <summary>
/// Has its own number and texts but leads to the same Android permission as CalendarPermission,
/// READ_CALENDAR.
/// </summary>
public class RemindersPermission() : PermissionKind(4, "备忘录权限未开启", "备忘录权限未开启，请进入应用打开开关,开启备忘录");

public class PhotosPermission() : PermissionKind(5, "相册权限未开启", "相册权限未开启，请进入应用打开开关,开启相册");

public class MicrophonePermission() : PermissionKind(6, "麦克风权限未开启", "麦克风权限未开启，请进入应用打开开关,开启麦克风");

public class CameraPermission() : PermissionKind(7, "相机权限未开启", "相机权限未开启，请进入应用打开开关,开启相机");

/// <summary>
/// Number 8 has no Android name, so CheckPermission answers false for it.
/// </summary>
public class MediaAndAppleMusicPermission() : PermissionKind(8, "媒体权限未开启", "媒体权限未开启，请进入应用打开开关,开启媒体");

public class PhoneStatePermission() : PermissionKind(9, "手机信息权限未开启", "手机信息权限未开启，请进入应用打开开关,开启手机信息");
