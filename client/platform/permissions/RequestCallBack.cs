/*
 * Brings the outcome of Permission.RequestPermission: true for granted, false for either kind of
 * refusal.
 */
namespace VTPublic.Permission;

public delegate void RequestCallBack(bool granted);
