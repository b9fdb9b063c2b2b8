import { EmojiGlyph } from '#chat/emoji/EmojiGlyph.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { reactions } from '#voice/signals/reactions.ts';
import { meetingSession } from '../session/meetingSession.ts';

/** Whoever claps again and again covers no face. */
const most = 3;

/** How somebody has reacted in the last moments. */
export function MeetingReactionOverlay({ identity }: { identity: string }) {
  const { t } = useTranslation('voice');
  const all = useShellValue(
    shell => shell.use(meetingSession),
    session => session.reactions,
  );
  const own = all.filter(one => one.identity === identity).slice(-most);
  return own.map(({ id, kind }) => (
    <span key={id} role="img" aria-label={t(`reaction.${kind}`)}>
      <EmojiGlyph emoji={reactions[kind]} />
    </span>
  ));
}
