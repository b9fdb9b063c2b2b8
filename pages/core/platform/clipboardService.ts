export interface ClipboardService {
  copyText(text: string): Promise<{ ok: true } | { ok: false; reason: string }>;
}

export declare const clipboardService: ClipboardService;
