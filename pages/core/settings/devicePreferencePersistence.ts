export interface DevicePreferencePersistence {
  /** Raises the window event `zuvan:device-preference-persistence-failed`, and never an error. */
  reportPreferenceWriteFailure(storageKey: string): void;
}

export declare const devicePreferencePersistence: DevicePreferencePersistence;
