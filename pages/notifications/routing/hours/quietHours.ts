import type { NotificationSettings } from '#core/settings/settingsDocument.ts';

type QuietHours = NotificationSettings['quietHours'];

/** By the clock of this device. From 22:00 to 07:00 they last over midnight; from 22:00 to 22:00 there are none. */
export function isQuietHoursActive({ enabled, startTime, endTime }: QuietHours, now = new Date()): boolean {
  const [start, end] = [minutesOf(startTime), minutesOf(endTime)];
  if (!enabled || start === undefined || end === undefined || start === end) return false;
  const minute = now.getHours() * 60 + now.getMinutes();
  return start < end ? start <= minute && minute < end : start <= minute || minute < end;
}

function minutesOf(time: string): number | undefined {
  const [, hours, minutes] = /^([01]\d|2[0-3]):([0-5]\d)$/.exec(time) ?? [];
  return hours === undefined ? undefined : Number(hours) * 60 + Number(minutes);
}
