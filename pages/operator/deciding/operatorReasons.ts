import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { kept } from '#shell/kernel/kept.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

const operatorReasons = kept('operatorReasons', () => createStore<Readonly<Record<string, string | undefined>>>({}));

/** Why an operator is about to decide something. It is still there after a look at something else. */
export function useReason(recordId: string) {
  const reasons = useShell().use(operatorReasons);
  return {
    reason: useStoreValue(reasons, all => all[recordId]) ?? '',
    change: (reason: string) => reasons.update(all => ({ ...all, [recordId]: reason })),
  };
}
