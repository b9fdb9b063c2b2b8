import type { Feature } from '#shell/kernel/feature.ts';
import { ownBroadcast } from './ownBroadcast.ts';

export const feature: Feature = { name: 'liveBroadcast', keeps: [ownBroadcast] };
