/** Reads "18:30", "1830", "6.30 pm" or "6"; `afternoon` is what the person's language writes for "pm". */
export function parseTime(text: string, afternoon = 'pm'): { hour: number; minute: number } | null {
  const [, hours, minutes = '0', rest = ''] = /^\s*(\d{1,2})\D?(\d{2})?\s*(.*)$/.exec(text) ?? [];
  if (!hours) return null;
  const isAfternoon = [afternoon.toLowerCase(), 'pm', 'p'].includes(rest.trim().toLowerCase());
  const half = rest.trim() ? Number(hours) % 12 : Number(hours);
  const hour = half + (isAfternoon ? 12 : 0);
  return hour < 24 && Number(minutes) < 60 ? { hour, minute: Number(minutes) } : null;
}
