/** The demo never grows old: its times count from the moment at which the page opened. */
const opened = Date.now();

export const timeFromNow = (minutes: number): string => new Date(opened + minutes * 60_000).toISOString();
