export interface CacheSummary {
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

export interface CacheActionResult {
  ok: true;
  message: string;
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

export declare const cacheManagementService: CacheManagementService;
