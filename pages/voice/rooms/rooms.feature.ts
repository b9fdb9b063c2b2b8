import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { activeVoiceRooms } from '#shell/navigation/badgeFacts.ts';
import { visibleVoiceRooms } from './visibleVoiceRooms.ts';

export const feature: Feature = { name: 'voiceRooms', provides: [provide(activeVoiceRooms, visibleVoiceRooms)] };
