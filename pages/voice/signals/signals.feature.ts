import type { Feature } from '#shell/kernel/feature.ts';
import { voiceRoomSignals } from './voiceRoomSignals.ts';

export const feature: Feature = { name: 'voiceSignals', keeps: [voiceRoomSignals] };
