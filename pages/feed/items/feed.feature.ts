import type { Feature } from '#shell/kernel/feature.ts';
import { feed } from './feed.ts';

export const feature: Feature = { name: 'feed', keeps: [feed] };
