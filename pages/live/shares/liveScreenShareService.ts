import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { createAudience } from './parts/audience.ts';
import { createBroadcasting } from './parts/broadcasting.ts';
import { createChanges } from './parts/changes.ts';
import { createListing } from './parts/listing.ts';

/** Screens that people share from voice channels: who shows one, who watches, and who looks after them. */
export const createLiveScreenShareService = (backend: Pick<ServiceBackend, 'getClient'>) => ({
  ...createListing(backend),
  ...createBroadcasting(backend),
  ...createAudience(backend),
  ...createChanges(backend),
});

export type LiveScreenShareService = ReturnType<typeof createLiveScreenShareService>;

export const liveScreenShareService: LiveScreenShareService = {
  ...createLiveScreenShareService(serviceBackend),
};
