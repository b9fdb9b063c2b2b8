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

export const readKivoWallet = (): Promise<ServiceResult<KivoWallet>> =>
  ask(serviceBackend.getClient, client => client.rpc('read_my_kivo_wallet'), readFailed, readWallet);
