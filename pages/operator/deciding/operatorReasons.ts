import { keepRequestId } from '#business/contract/keepRequestId.ts';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { kept } from '#shell/kernel/kept.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

const operatorReasons = kept('operatorReasons', () => ({
  reasons: createStore<Readonly<Record<string, string | undefined>>>({}),
  send: keepRequestId(),
}));

/** Why an operator is about to decide something. It is still there after a look at something else. */
export function useReason(recordId: string) {
  const { reasons, send } = useShell().use(operatorReasons);
  return {
    reason: useStoreValue(reasons, all => all[recordId]) ?? '',
    change: (reason: string) => reasons.update(all => ({ ...all, [recordId]: reason })),
    /** Gives the same decision the same id until it is clear what has become of it. */
    send,
  };
}
