import { quickLock } from '../gates/quickLock.ts';
import type { Feature } from '../kernel/feature.ts';

export const feature: Feature = { name: 'attention', start: ({ attention, use }) => attention.start(use(quickLock)) };
