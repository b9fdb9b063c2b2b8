import type { UiLanguageCode } from '#contract/languages.ts';
import type { LiveCaptionSegment } from '../liveCaptionSegment.ts';
import { liveCaptionsText } from '../liveCaptionsText.ts';

interface CaptionLinesProps {
  lines: readonly LiveCaptionSegment[];
  showsOriginal: boolean;
  /** Of the lines as they are shown. */
  language: UiLanguageCode | undefined;
}

export function CaptionLines({ lines, showsOriginal, language }: CaptionLinesProps) {
  const { t } = liveCaptionsText.useTexts();
  const write = ({ original, unavailable, text }: LiveCaptionSegment) => {
    if (showsOriginal) return original;
    return unavailable ? t('unavailable') : text;
  };
  return lines.map(line => (
    <p key={line.id} dir="auto" lang={language}>
      {write(line)}
    </p>
  ));
}
