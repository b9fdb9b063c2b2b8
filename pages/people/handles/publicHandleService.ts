import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { inspectPublicIdentifier } from '#core/identifiers/publicIdentifier.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { HandleAvailability, PublicHandles } from './publicHandles.ts';

type Reply = Readonly<Record<string, unknown>>;

const serverWords: readonly HandleAvailability[] = ['AVAILABLE', 'TAKEN', 'RESERVED', 'INVALID', 'RATE_LIMITED'];
/** Answers that hold for a while; the others are worth another question. */
const lasting: readonly HandleAvailability[] = ['AVAILABLE', 'TAKEN', 'RESERVED'];
const prefix = 'public-handle:';
const unavailable = 'HANDLE_UNAVAILABLE';

export function createPublicHandleService({
  getClient,
  requests,
}: Pick<ServiceBackend, 'getClient' | 'requests'>): PublicHandles {
  /** The reply, or the message of the refusal. */
  async function call(procedure: string, args: Reply = {}): Promise<Reply | string> {
    const client = getClient();
    if (!client) return 'SUPABASE_UNAVAILABLE';
    const { data, error } = await client.rpc(procedure, args);
    return isRecord(data) && !error ? data : error?.message || unavailable;
  }

  async function readMine() {
    const reply = await call('get_my_public_handle_v1');
    return typeof reply === 'string' ? null : { setupRequired: reply.setupRequired === true };
  }

  function announce({ userId, oldHandle, handle }: Reply): void {
    requests.invalidatePrefix(prefix);
    if (typeof userId === 'string') {
      const stale = ['link-preview:profile:', 'profile-domain:', 'profile-activity:', 'privacy-projection:'];
      for (const name of stale) requests.invalidatePrefix(name + userId);
      for (const name of ['link-preview:url:', 'community-members:']) requests.invalidatePrefix(name);
      dispatchEvent(new CustomEvent('zuvan:public-handle-changed', { detail: { userId } }));
    }
    if (oldHandle && handle && oldHandle !== handle) {
      dispatchEvent(new CustomEvent('zuvan:public-handle-redirect', { detail: { oldHandle, newHandle: handle } }));
    }
  }

  return {
    getMine: () => requests.share(`${prefix}mine`, 60_000, readMine, { cacheIf: mine => mine !== null }),

    async checkAvailability(text) {
      const { code, normalized } = inspectPublicIdentifier(text);
      if (code !== 'OK') return code;
      const ask = async () => {
        const reply = await call('check_public_handle_v1', { requested_handle: normalized });
        return (typeof reply !== 'string' && serverWords.find(word => word === reply.status)) || 'UNKNOWN';
      };
      const cacheIf = (answer: HandleAvailability) => lasting.includes(answer);
      return requests.share(`${prefix}availability:${normalized}`, 10_000, ask, { cacheIf });
    },

    async claim(handle) {
      const reply = await call('claim_public_handle_v1', { requested_handle: handle });
      if (typeof reply === 'string') return { ok: false, code: reply };
      if (reply.ok !== true) return { ok: false, code: typeof reply.code === 'string' ? reply.code : unavailable };
      announce(reply);
      return { ok: true };
    },

    async resolve(text) {
      const { code, normalized } = inspectPublicIdentifier(text);
      if (code === 'INVALID') return { status: 'unknown' };
      const reply = await call('resolve_public_handle_v1', { requested_handle: normalized });
      if (typeof reply === 'string') return { status: 'unreachable' };
      const { status, userId, canonicalHandle: handle } = reply;
      const isFound = status === 'OK' && typeof userId === 'string' && typeof handle === 'string';
      return isFound ? { status: 'found', userId, handle } : { status: 'unknown' };
    },
  };
}

export const publicHandleService = createPublicHandleService(serviceBackend);
