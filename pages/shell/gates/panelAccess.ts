import type { SupabaseClient } from '@supabase/supabase-js';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { type NetworkStatusSnapshot, networkStatusService } from '#core/network/networkStatusService.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';

const none = { rootPanel: false, adminPanel: false };
const adminPause = 20_000;
/** A grant ends by itself when nobody renews it. */
const rootGrant = 30_000;
const rootRenewal = 25_000;
const rootRetries = [1_500, 3_000, 6_000];

/** Whether the panels of those who run the service are offered. The backend decides again what they may do there. */
export function createPanelAccess(
  getClient: () => SupabaseClient | null = getSupabaseClient,
  network: ReadableStore<Pick<NetworkStatusSnapshot, 'product'>> = networkStatusService,
) {
  const access = createStore(none);
  const change = (changes: Partial<typeof none>) => access.update(known => ({ ...known, ...changes }));

  return {
    getSnapshot: access.getSnapshot,
    subscribe: access.subscribe,

    /**
     * Asks for one person, now and whenever the window gets the focus, and again when a lost connection is back. Answers
     * the function that ends it.
     */
    follow(panels: { readonly [Panel in keyof typeof none]: boolean }): () => void {
      const client = getClient();
      const ended = new AbortController();
      const { signal } = ended;
      const ask = async (procedure: string) => {
        const { data, error } = await client!.rpc(procedure).abortSignal(signal);
        return error ? 'failed' : data === true;
      };

      let lastAdmin = Number.NEGATIVE_INFINITY;
      async function askForAdmin() {
        if (Date.now() - lastAdmin < adminPause) return;
        lastAdmin = Date.now();
        const answer = await ask('get_admin_panel_access_v1');
        if (!signal.aborted) change({ adminPanel: answer === true });
      }

      let isAsking = false;
      let failures = 0;
      let hasFailed = false;
      let next: ReturnType<typeof setTimeout> | undefined;
      let end: ReturnType<typeof setTimeout> | undefined;
      async function askForRoot() {
        if (isAsking) return;
        isAsking = true;
        clearTimeout(next);
        const answer = await ask('can_show_root_operations_entry_v1');
        isAsking = false;
        if (signal.aborted) return;
        clearTimeout(end);
        change({ rootPanel: answer === true });
        hasFailed = answer === 'failed';
        if (answer === true) {
          failures = 0;
          end = setTimeout(() => change({ rootPanel: false }), rootGrant);
          next = setTimeout(askForRoot, rootRenewal);
        } else if (answer === 'failed' && failures < rootRetries.length) {
          next = setTimeout(askForRoot, rootRetries[failures]);
          failures += 1;
        }
      }

      const checks = [...(panels.adminPanel ? [askForAdmin] : []), ...(panels.rootPanel ? [askForRoot] : [])];
      for (const check of client ? checks : []) {
        void check();
        window.addEventListener('focus', check, { signal });
      }
      const leaveNetwork = network.subscribe(({ product }) => {
        if (product === 'ONLINE' && hasFailed) void askForRoot();
      });
      return () => {
        leaveNetwork();
        ended.abort();
        clearTimeout(next);
        clearTimeout(end);
        access.set(none);
      };
    },
  };
}
