import { loggingService } from '../logging/loggingService.ts';
import { offlineSendQueue } from '../messaging/offlineSendQueue.ts';
import type { LogSentence } from '../values/serviceResult.ts';
import { mediaCacheRegistry } from './mediaCacheRegistry.ts';

interface CacheSummary {
  estimatedUsageBytes: number | null;
  estimatedQuotaBytes: number | null;
  imageCacheEntries: number;
  imageCacheMaxEntries: number;
  recentLogEntries: number;
  messageCacheStatus: 'not_persisted';
  offlineDataStatus: 'memory_only_queue';
  pendingQueuedMessages: number;
  notes: string[];
}

interface CacheActionResult {
  ok: true;
  message: LogSentence;
  summary: CacheSummary;
}

/** Never touches sign-ins, drafts, queued messages or data of the server. */
export interface CacheManagementService {
  getCacheSummary(): Promise<CacheSummary>;
  clearImageCache(): Promise<CacheActionResult>;
  clearMessageCache(): Promise<CacheActionResult>;
  clearLogs(): Promise<CacheActionResult>;
  clearAllNonEssentialCache(): Promise<CacheActionResult>;
}

const notes = [
  'Auth sessions are not cleared by cache actions.',
  'Drafts are not cleared by cache actions.',
  "The HTTP cache belongs to the desktop shell's browser engine and is not cleared by these actions.",
  'Messages that are not sent yet stay on this device until they are sent or removed.',
  'Cache clearing preserves pending queued messages unless the user removes a message explicitly.',
];

async function getCacheSummary(): Promise<CacheSummary> {
  const { usage = null, quota = null } = await estimateStorage();
  const images = mediaCacheRegistry.getSummary();
  return {
    estimatedUsageBytes: usage,
    estimatedQuotaBytes: quota,
    imageCacheEntries: images.entries,
    imageCacheMaxEntries: images.maxEntries,
    recentLogEntries: loggingService.getLogs().length,
    messageCacheStatus: 'not_persisted',
    offlineDataStatus: 'memory_only_queue',
    pendingQueuedMessages: offlineSendQueue.getGlobalSnapshot().totalPending,
    notes: [...notes],
  };
}

async function estimateStorage(): Promise<StorageEstimate> {
  try {
    return await navigator.storage.estimate();
  } catch {
    return {};
  }
}

const answer = async (message: string): Promise<CacheActionResult> => ({
  ok: true,
  message,
  summary: await getCacheSummary(),
});

export const cacheManagementService: CacheManagementService = {
  getCacheSummary,
  clearImageCache() {
    mediaCacheRegistry.clearMemoryCache();
    return answer('Image cache metadata cleared. Browser-managed image cache is unchanged.');
  },
  clearMessageCache: () =>
    answer('No persisted message cache exists, so no message, draft, auth session, or server data was removed.'),
  clearLogs() {
    loggingService.clearLogs();
    return answer('Recent redacted logs cleared.');
  },
  clearAllNonEssentialCache() {
    mediaCacheRegistry.clearMemoryCache();
    loggingService.clearLogs();
    return answer(
      'Non-essential image metadata and redacted logs cleared. Auth sessions, drafts, queued messages, and server data were preserved.',
    );
  },
};
