import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { knownThings } from '#shell/surfaces/paletteSources.ts';
import { thingsOfCommunities } from './thingsOfCommunities.ts';

export const feature: Feature = { name: 'search', provides: [provide(knownThings, thingsOfCommunities)] };
