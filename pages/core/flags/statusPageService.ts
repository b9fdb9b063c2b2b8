export interface StatusPageService {
  getUrl(): string;
  isConfigured(): boolean;
  getDisplayDomain(): string;
  openStatusPage(): Promise<{ ok: true } | { ok: false; reason: string }>;
}

export declare const statusPageService: StatusPageService;
