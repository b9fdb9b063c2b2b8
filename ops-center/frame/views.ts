import type { IconName } from '#ui/icons/drawings.ts';

/** What people work in, and below it what keeps an eye on that. */
export const workViews = {
  overview: 'home',
  growth: 'trendUp',
  calendar: 'calendarDots',
  utm: 'link',
  operations: 'list',
  programs: 'badge',
  applications: 'document',
  campaigns: 'megaphone',
} as const satisfies Record<string, IconName>;

export const controlViews = {
  health: 'chartBar',
  live: 'broadcast',
  finance: 'wallet',
  team: 'users',
  security: 'lock',
  audit: 'clock',
  sources: 'storage',
} as const satisfies Record<string, IconName>;

export type ViewName = keyof typeof workViews | keyof typeof controlViews;

/** Whatever names no view leads to the first. */
export const toViewName = (name: string): ViewName =>
  Object.hasOwn(workViews, name) || Object.hasOwn(controlViews, name) ? (name as ViewName) : 'overview';
