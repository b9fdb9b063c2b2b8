import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { meetingCaptionsService } from './meetingCaptionsService.ts';
import { CaptionLine } from './parts/CaptionLine.tsx';
import { CaptionQuestion } from './parts/CaptionQuestion.tsx';
import './captions.css';

/** What was said last, over the people, and before that the question whether it may be written down. */
export function MeetingCaptionsOverlay({ asks }: { asks: boolean }) {
  const { t } = useTranslation('voice');
  const { lines, isShown, textSize } = useShellValue(
    shell => shell.use(meetingCaptionsService),
    state => ({
      lines: state.lines,
      textSize: state.fontSize,
      isShown: state.status === 'active' && state.isShown && state.lines.length > 0,
    }),
  );
  return (
    <>
      {asks && <CaptionQuestion />}
      {isShown && (
        <section
          className="meetings-captions"
          aria-live="polite"
          aria-label={t('meetingCaption.overlay')}
          data-size={textSize}
        >
          {lines.slice(-2).map(line => (
            <CaptionLine key={line.id} line={line} />
          ))}
        </section>
      )}
    </>
  );
}
