import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** What somebody has of the service's own currency. */
export interface KivoWallet {
  /** Nothing can be spent until support has looked into it. */
  readonly locked: boolean;
  readonly purchased: number;
  /** Came with a subscription, and is spent first. */
  readonly bonus: number;
  /** When the next part of the bonus is gone. */
  readonly bonusEndsAt: string | null;
}

const readFailed = failure('WALLET_READ_FAILED', 'The wallet could not be read.');

const isAmount = (value: unknown): value is number => typeof value === 'number' && Number.isFinite(value) && value >= 0;

/** Half a wallet would name a wrong balance: whatever isn't whole counts as unknown. */
export function readWallet(reply: unknown): KivoWallet | undefined {
  if (!isRecord(reply)) return undefined;
  const { locked, purchasedAvailable: purchased, bonusAvailable: bonus, nearestSubscriptionExpiry: end } = reply;
  if (typeof locked !== 'boolean' || !isAmount(purchased) || !isAmount(bonus)) return undefined;
  return { locked, purchased, bonus, bonusEndsAt: typeof end === 'string' && Date.parse(end) ? end : null };
}

export async function readKivoWallet(): Promise<ServiceResult<KivoWallet>> {
  const answer = await ask(serviceBackend.getClient, client => client.rpc('read_my_kivo_wallet'), readFailed);
  if (!answer.ok) return answer;
  const wallet = readWallet(answer.data);
  if (wallet) return { ok: true, data: wallet };
  // To try again doesn't help where the backend calls the amounts otherwise.
  const isForeign = isRecord(answer.data) && !('purchasedAvailable' in answer.data);
  return isForeign ? failure('NOT_OFFERED', 'The wallet has other fields here.') : readFailed;
}
