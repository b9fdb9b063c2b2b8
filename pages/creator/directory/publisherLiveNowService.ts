/*
 * Joins streams, schedules and recommendations into one service over a single backend.
 */
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { createDirectoryListing } from './parts/listing.ts';
import { createPublisherList } from './parts/recommended.ts';
import { createScheduleList } from './parts/schedules.ts';

/** Who is live for everybody, who will be, and whom the service recommends. */
export function createPublisherLiveNowService(backend: Pick<ServiceBackend, 'getClient'>) {
  // Built first, because the publisher list needs its function for planned streams. That function
  // uses no `this`, so it can be handed over on its own.
  const schedules = createScheduleList(backend);
  return {
    ...createDirectoryListing(backend),
    ...schedules,
    ...createPublisherList(backend, schedules.listUpcomingSchedules),
  };
}

export type PublisherLiveNowService = ReturnType<typeof createPublisherLiveNowService>;

export const publisherLiveNowService: PublisherLiveNowService = createPublisherLiveNowService(serviceBackend);
