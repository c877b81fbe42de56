/*
 * Lists the kinds of platform, with Windows as the default value.
 */
namespace Engine;

public enum PlatformKind { Windows, Editor, Android, IPhone, Mac, Switch, Other }
