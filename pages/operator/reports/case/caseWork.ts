import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { CaseDecision } from '../caseRecords.ts';

/** What an operator has begun to do about one case. */
export interface CaseWork {
  readonly reason: string;
  /** Sent, and not known to be done. Until that is clear, it can only be sent again as it was. */
  readonly unclear?: { readonly decision: CaseDecision; send(): Promise<ServiceResult> } | undefined;
}

const noWork: CaseWork = { reason: '' };

const caseWork = kept('reportedCaseWork', () => createStore<Readonly<Record<string, CaseWork | undefined>>>({}));

/** It is still there after a look at something else. */
export function useCaseWork(reportId: string) {
  const store = useShell().use(caseWork);
  return {
    work: useStoreValue(store, all => all[reportId]) ?? noWork,
    change: (changes: Partial<CaseWork>) =>
      store.update(all => ({ ...all, [reportId]: { ...noWork, ...all[reportId], ...changes } })),
  };
}
