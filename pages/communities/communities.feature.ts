import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { communityReader } from '#shell/communities/communityServices.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { createCommunityReader } from './community/communityReader.ts';

export const feature: Feature = {
  name: 'communities',
  provides: [provide(communityReader, createCommunityReader(serviceBackend))],
};
