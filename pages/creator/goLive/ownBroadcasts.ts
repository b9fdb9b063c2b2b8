import { hasMembers } from '#core/values/hasMembers.ts';
import { kept } from '#shell/kernel/kept.ts';
import {
  type BroadcastStartRequest,
  type OwnLiveSessionService,
  ownLiveSessionService,
} from './ownLiveSessionService.ts';

export type WantedBroadcast = Omit<BroadcastStartRequest, 'clientRequestId'>;

/**
 * Begins one broadcast after the other. One whose answer was lost may have begun all the same and would stand in the way of
 * the next: only its own request, sent again, tells which it is.
 */
export function createOwnBroadcasts(sessions: OwnLiveSessionService) {
  /** The last one, until it is live or was taken back. */
  let open: BroadcastStartRequest | null = null;

  async function abortBroadcast(id: string) {
    const aborted = await sessions.abortBroadcast(id);
    if (aborted.ok) open = null;
    return aborted;
  }

  return {
    getBroadcastDestinations: sessions.getBroadcastDestinations,
    abortBroadcast,

    async startBroadcast(wanted: WantedBroadcast) {
      if (open && !hasMembers(open, wanted)) {
        const begun = await sessions.startBroadcast(open);
        const settled = begun.ok ? await abortBroadcast(begun.data.id) : begun;
        if (!settled.ok && settled.error.code === 'NETWORK') return settled;
        open = null;
      }
      open ??= { ...wanted, clientRequestId: crypto.randomUUID() };
      return sessions.startBroadcast(open);
    },

    async confirmBroadcast(id: string) {
      const confirmed = await sessions.confirmBroadcast(id);
      if (confirmed.ok) open = null;
      return confirmed;
    },
  };
}

export type OwnBroadcasts = ReturnType<typeof createOwnBroadcasts>;

export const ownBroadcasts = kept('ownBroadcasts', () => createOwnBroadcasts(ownLiveSessionService));
