/*
 * Offers one shared theme object that reports light colours and accepts listeners for 'updated';
 * nothing here changes the colours or emits that event.
 */
import type { NativeTheme } from 'electron';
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
