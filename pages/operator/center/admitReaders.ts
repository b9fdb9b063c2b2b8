import type { Fresh } from '#business/contract/businessCalls.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { OperatorDesk } from './operatorDesks.ts';

/** Whoever may read a list may open the desks over it. */
export const admitReaders =
  (read: () => Promise<ServiceResult<Fresh<unknown>>>, ...open: readonly string[]): OperatorDesk['admit'] =>
  async () => {
    const answer = await read();
    return answer.ok ? { ok: true, data: { data: { open }, until: answer.data.until } } : answer;
  };
