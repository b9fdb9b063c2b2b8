export interface DevicePreferencePersistence {
  /** Raises the window event `zuvan:device-preference-persistence-failed`, and never an error. */
  reportPreferenceWriteFailure(storageKey: string): void;
}

export const devicePreferencePersistence: DevicePreferencePersistence = {
  reportPreferenceWriteFailure(storageKey) {
    const failure = new CustomEvent('zuvan:device-preference-persistence-failed', { detail: storageKey });
    globalThis.dispatchEvent?.(failure);
  },
};
