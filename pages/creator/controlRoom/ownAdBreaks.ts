import { type AdFrequencyMode, adFrequencies } from '#business/ads/inStreamAds.ts';
import { ask } from '#core/backend/ask.ts';
import { readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const refusals = {
  read: failure('AD_PREFERENCE_FAILED', 'How often ads run could not be read.'),
  revenue: failure('AD_REVENUE_FAILED', 'What ads have earned could not be read.'),
  save: failure('AD_PREFERENCE_FAILED', 'How often ads run could not be changed.'),
};

export interface AdRevenue {
  readonly breaks: number;
  readonly creatorMinor: number;
  readonly pendingMinor: number;
  readonly rows: readonly {
    readonly id: string;
    readonly label: string;
    readonly breaks: number;
    readonly netMinor: number;
    readonly creatorMinor: number;
  }[];
}

const readCount = (value: unknown): number => (Number.isSafeInteger(value) ? Number(value) : 0);

function readAdRevenue(reply: unknown): AdRevenue | undefined {
  if (!isRecord(reply)) return undefined;
  const rows = (Array.isArray(reply.rows) ? reply.rows : []).filter(isRecord);
  return {
    breaks: readCount(reply.breaks),
    creatorMinor: readCount(reply.creatorMinor),
    pendingMinor: readCount(reply.pendingMinor),
    rows: rows.map(({ id, label, breaks, netMinor, creatorMinor }) => ({
      id: String(id),
      label: typeof label === 'string' && label ? label : String(id),
      breaks: readCount(breaks),
      netMinor: readCount(netMinor),
      creatorMinor: readCount(creatorMinor),
    })),
  };
}

interface Row {
  readonly frequency_mode: string;
}
const toFrequency = (row: Row | null) => adFrequencies.find(one => one === row?.frequency_mode);

const isUnknownColumn = (answer: ServiceResult) => !answer.ok && answer.error.code === 'NOT_OFFERED';

/** How often ads interrupt a broadcaster's streams: only if they want them to. */
export function createOwnAdBreaks({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  /**
   * The backend may call the creator's column otherwise, but shows everybody their own row alone. Should there be more
   * rows all the same, nobody can tell which one is meant.
   */
  const readOnlyRow = () =>
    ask(
      getClient,
      client => client.from('creator_ad_preferences').select<string, Row>('frequency_mode').limit(2),
      refusals.read,
      rows => (rows.length > 1 ? undefined : rows),
    );

  async function saveOnlyRow(frequency_mode: AdFrequencyMode): Promise<ServiceResult<AdFrequencyMode>> {
    const known = await readOnlyRow();
    if (!known.ok) return known;
    return ask(
      getClient,
      client => {
        const rows = client.from('creator_ad_preferences');
        const isNew = known.data.length === 0;
        const saved = isNew
          ? rows.insert({ frequency_mode })
          : rows.update({ frequency_mode }).in('frequency_mode', [...adFrequencies]);
        return saved.select<string, Row>('frequency_mode');
      },
      refusals.save,
      ([row]: readonly Row[]) => toFrequency(row ?? null),
    );
  }

  return {
    async readAdPreference(): Promise<ServiceResult<AdFrequencyMode>> {
      const named = await ask(
        getClient,
        async client => {
          const own = client.from('creator_ad_preferences').select<string, Row>('frequency_mode');
          return own.eq('creator_id', await readOwnId(client));
        },
        refusals.read,
      );
      const answer = isUnknownColumn(named) ? await readOnlyRow() : named;
      if (!answer.ok) return answer;
      const [row] = answer.data;
      const frequency = row ? toFrequency(row) : 'OFF';
      return frequency ? { ok: true, data: frequency } : refusals.read;
    },

    async saveAdPreference(frequency_mode: AdFrequencyMode): Promise<ServiceResult<AdFrequencyMode>> {
      const answer = await ask(
        getClient,
        async client => {
          const choice = { creator_id: await readOwnId(client), frequency_mode };
          const saved = client.from('creator_ad_preferences').upsert(choice, { onConflict: 'creator_id' });
          return saved.select<string, Row>('frequency_mode');
        },
        refusals.save,
        ([row]: readonly Row[]) => toFrequency(row ?? null),
      );
      return isUnknownColumn(answer) ? saveOnlyRow(frequency_mode) : answer;
    },

    /** In lira; amounts are minor units. */
    readAdRevenue: (): Promise<ServiceResult<AdRevenue>> =>
      ask(getClient, client => client.rpc('read_my_live_ad_revenue'), refusals.revenue, readAdRevenue),
  };
}

export const ownAdBreaks = createOwnAdBreaks(serviceBackend);
