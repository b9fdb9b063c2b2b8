import type { NativeTheme, SystemPreferences } from 'electron';
import type { ElectronPart } from '../ElectronPart.ts';
import { KnownEvents } from '../KnownEvents.ts';
import { nameGaps } from '../namedGaps.ts';

class ElectronTheme extends KnownEvents implements ElectronPart<NativeTheme> {
  shouldUseDarkColors = false;
  shouldUseDarkColorsForSystemIntegratedUI = false;

  constructor() {
    super('nativeTheme', ['updated']);
  }
}
nameGaps('nativeTheme', ElectronTheme.prototype);

export const nativeTheme = new ElectronTheme();

export const systemPreferences = nameGaps('systemPreferences', {
  getMediaAccessStatus: (_medium: 'microphone' | 'camera' | 'screen') => 'granted' as const,
} satisfies Partial<SystemPreferences>);
