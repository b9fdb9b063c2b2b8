/** Counts without names. They stay on the device unless the user allowed otherwise. */
export interface AnalyticsService {
  trackEvent(name: string, properties?: Readonly<Record<string, string | number | boolean>>): void;
  isEnabled(): boolean;
  setEnabled(enabled: boolean): boolean;
  getExternalProvider(): string;
  isExternalProviderEnabled(): boolean;
  /** The stored permission; false as well when it could not be stored. */
  setExternalProviderEnabled(enabled: boolean): boolean;
}

export declare const analyticsService: AnalyticsService;
