export interface Platform {
  readonly kind: 'desktop' | 'browser';
  readonly clipboard: { writeText(text: string): Promise<{ ok: boolean }> };
  readonly notifications: {
    isAvailable(): boolean;
    show(notification: { title: string; body?: string; tag?: string }): Promise<{ ok: boolean }>;
  };
}

/** The machine behind the page: the host where there is one, else the browser. */
export declare const platform: Platform;
