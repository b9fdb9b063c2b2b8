import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { clipsText } from '../texts/clipsText.ts';
import './ClipNotices.css';

interface Kind {
  readonly states: readonly string[];
  readonly icon: IconName;
  readonly tone: 'info' | 'warning' | 'danger';
  readonly title: 'notice.age' | 'notice.removed' | 'notice.failed' | 'notice.processing' | 'notice.unavailable';
  readonly text?: 'notice.removedText' | 'notice.failedText' | 'notice.processingText';
}

const kinds: readonly Kind[] = [
  {
    states: ['AGE_RESTRICTED', 'AGE_BLOCKED', 'AGE_18_PLUS', '18+', '18_PLUS', 'AGE_REQUIRED', 'AGE_GATE'],
    icon: 'lock',
    tone: 'info',
    title: 'notice.age',
  },
  {
    states: ['REMOVED', 'DELETED', 'MODERATION_REMOVED', 'MODERATION_HELD', 'HIDDEN'],
    icon: 'shield',
    tone: 'warning',
    title: 'notice.removed',
    text: 'notice.removedText',
  },
  { states: ['FAILED'], icon: 'info', tone: 'danger', title: 'notice.failed', text: 'notice.failedText' },
  {
    states: ['PROCESSING', 'QUEUED', 'PENDING', 'REQUESTED', 'RECORDING'],
    icon: 'refresh',
    tone: 'info',
    title: 'notice.processing',
    text: 'notice.processingText',
  },
];
const unknown: Kind = { states: [], icon: 'info', tone: 'info', title: 'notice.unavailable' };

/** Stands in place of a clip, and says why it can't be seen. */
export function ClipStateNotice({ state }: { state: string }) {
  const { t } = clipsText.useTexts();
  const { icon, tone, title, text } = kinds.find(({ states }) => states.includes(state.toUpperCase())) ?? unknown;
  return (
    <div className="clips-notice" data-tone={tone} role="status">
      <Icon name={icon} size={26} />
      <strong>{t(title)}</strong>
      {text && <p>{t(text)}</p>}
    </div>
  );
}
