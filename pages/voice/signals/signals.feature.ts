import type { Feature } from '#shell/kernel/feature.ts';
import { roomSignals } from './roomSignals.ts';

export const feature: Feature = { name: 'voiceSignals', keeps: [roomSignals] };
