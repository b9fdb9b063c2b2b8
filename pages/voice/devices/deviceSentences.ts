/** What the devices say of themselves. Others know these sentences by their wording; people read them in their language. */
export const deviceSentences = {
  windowsPermission:
    'Windows: open Settings > Privacy & security > Microphone, then allow microphone access for desktop apps and Corvela.',
  macPermission:
    'macOS: open System Settings > Privacy & Security > Microphone, enable Corvela, then restart Corvela if requested.',
  linuxPermission:
    'Linux: allow microphone access in your desktop privacy or application permissions, and verify the PipeWire/PulseAudio input is available.',
  permissionGuidance: 'Open the operating-system privacy settings, allow microphone access for Corvela, then retry.',
  permissionRevoked: 'Microphone permission was revoked. Enable it in system settings, then retry from Corvela.',
  permissionRestored: 'Microphone permission is available again. Corvela is restoring your meeting device preference.',
  devicesRemoved: 'The selected microphone and speaker were removed. Corvela switched to available system devices.',
  inputRemoved: 'The selected microphone was removed. Corvela switched to an available input.',
  outputRemoved: 'The selected speaker was removed. Corvela switched to an available output.',
  defaultInputFallback: 'The selected microphone was unavailable. Corvela switched to the system default input.',
  inputBusy:
    'The selected microphone is busy in another application. Corvela can fall back to the system default input.',
  devicesUnavailable: 'Media device selection is not supported in this runtime.',
  devicePermissionDenied: 'Microphone permission was denied. Enable it in system settings and try again.',
  inputUnavailable: 'The selected microphone is no longer available.',
  deviceLoadFailed: 'Voice devices could not be loaded.',
  testInputUnavailable: 'Microphone testing is unavailable in this runtime.',
  testInputFailed: 'The selected microphone could not be tested.',
  testOutputUnavailable: 'Speaker testing is unavailable in this runtime.',
  testOutputRouting: 'This runtime cannot route test audio to a selected speaker. Use the system default output.',
  testOutputFailed: 'The selected speaker could not play the test tone.',
} as const;

export type DeviceSentence = (typeof deviceSentences)[keyof typeof deviceSentences];

/** Those that concern a speaker. */
export const outputSentences: readonly DeviceSentence[] = [
  deviceSentences.outputRemoved,
  deviceSentences.testOutputUnavailable,
  deviceSentences.testOutputRouting,
  deviceSentences.testOutputFailed,
];

const names = new Map(Object.entries(deviceSentences).map(([name, sentence]) => [sentence, name]));

/** Under this name a sentence stands in the catalogues, as `device.…`. */
export const nameSentence = (sentence: DeviceSentence) => names.get(sentence) as keyof typeof deviceSentences;
