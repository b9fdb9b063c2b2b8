import { createStore, type ReadableStore } from '#core/state/store.ts';
import { service } from '#shell/kernel/service.ts';

/**
 * The communities in which somebody is live right now; undefined until that is known. Provided by the live streams,
 * without which nobody ever is.
 */
export const liveCommunities = service<ReadableStore<ReadonlySet<string> | undefined>>(
  'liveCommunities',
  createStore<ReadonlySet<string> | undefined>(new Set()),
);
