/*
 * Reports access to microphone, camera and screen as granted, without asking the system.
 */
import type { SystemPreferences } from 'electron';
import { nameGaps } from '../namedGaps.ts';

export const systemPreferences = nameGaps('systemPreferences', {
  getMediaAccessStatus: (_medium: 'microphone' | 'camera' | 'screen') => 'granted' as const,
} satisfies Partial<SystemPreferences>);
