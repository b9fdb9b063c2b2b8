import type { Feature } from '../kernel/feature.ts';
import { followWindowKeys } from './windowKeys.ts';

export const feature: Feature = { name: 'keyboard', start: followWindowKeys };
