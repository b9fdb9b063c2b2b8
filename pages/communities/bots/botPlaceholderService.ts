import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { digestText } from '#core/values/digest.ts';
import { randomHex } from '#core/values/hexDigits.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** A program that takes part in a community like a member. */
export interface InstalledBot {
  readonly id: string;
  readonly displayName: string;
  /** Missing until somebody makes a token for it. */
  readonly credential?: BotCredential;
}

interface BotCredential {
  /** By which people tell tokens apart. */
  readonly prefix: string;
  /** The token itself is kept nowhere. */
  readonly tokenHash: string;
  readonly isRevoked: boolean;
}

/** The hosted backend installs no bots yet and would refuse everything, so only the demo has them. */
export const areBotsOffered = isDemoDataSource && isReleaseFeatureEnabled('bots');

export const requestsPerMinute = 60;
const storageKey = 'zuvan.demoBots.v1';

const refusals = {
  store: failure('BOT_NOT_STORED', 'Corvela could not store the bots of a community.'),
  active: failure('BOT_TOKEN_ACTIVE', 'An active credential already exists for this bot.'),
  token: failure('BOT_TOKEN_NOT_STORED', 'Corvela could not store the bot credential hash safely.'),
  revocation: failure('BOT_REVOCATION_NOT_STORED', 'Corvela could not save the revoked state.'),
};

/** The bots of communities. They stay on this device. */
function createBotPlaceholderService(storage: PageStorage = localPageStorage) {
  function readAll(): Readonly<Record<string, readonly InstalledBot[]>> {
    const stored = storage.readJson(storageKey);
    return isRecord(stored) ? (stored as Record<string, InstalledBot[]>) : {};
  }
  const listInstalledBots = (communityId: string): readonly InstalledBot[] => readAll()[communityId] ?? [];

  function store(communityId: string, bots: readonly InstalledBot[]): ServiceResult<readonly InstalledBot[]> {
    const isStored = storage.writeJson(storageKey, { ...readAll(), [communityId]: bots });
    return isStored ? { ok: true, data: bots } : refusals.store;
  }
  const setCredential = (communityId: string, botId: string, credential: BotCredential) =>
    store(
      communityId,
      listInstalledBots(communityId).map(bot => (bot.id === botId ? { ...bot, credential } : bot)),
    );

  return {
    listInstalledBots,

    addBotPlaceholder(communityId: string): ServiceResult<readonly InstalledBot[]> {
      const bots = listInstalledBots(communityId);
      const displayName = `Workspace Bot ${bots.length + 1}`;
      return store(communityId, [...bots, { id: `bot-${crypto.randomUUID()}`, displayName }]);
    },

    removeBot: (communityId: string, botId: string) =>
      store(
        communityId,
        listInstalledBots(communityId).filter(({ id }) => id !== botId),
      ),

    /** Answers what nobody ever sees again. A revoked token gives way to it. */
    async issueTokenOnce(communityId: string, { id, credential }: InstalledBot): Promise<ServiceResult<string>> {
      if (credential && !credential.isRevoked) return refusals.active;
      const prefix = randomHex(6);
      const token = `corvelabot_${prefix}_${randomHex(32)}`;
      const stored = setCredential(communityId, id, { prefix, tokenHash: await digestText(token), isRevoked: false });
      return stored.ok ? { ok: true, data: token } : refusals.token;
    },

    revokeToken(communityId: string, { id, credential }: InstalledBot): ServiceResult<readonly InstalledBot[]> {
      if (!credential) return { ok: true, data: listInstalledBots(communityId) };
      const stored = setCredential(communityId, id, { ...credential, isRevoked: true });
      return stored.ok ? stored : refusals.revocation;
    },
  };
}

export const botPlaceholderService = createBotPlaceholderService();
