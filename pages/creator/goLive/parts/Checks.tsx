import { keysOf } from '#core/values/keysOf.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { goLiveText } from '../goLiveText.ts';

/** `open` is for the person to do, `failed` is what they can't help at once. */
export type CheckState = 'done' | 'open' | 'waiting' | 'failed';
export type CheckName = 'allowed' | 'screen' | 'microphone' | 'connection';

const icons = { done: 'check', open: 'arrowRight', waiting: 'clock', failed: 'warning' } as const;

/** What a broadcast needs, and how far it is. */
export function Checks({ states }: { states: Readonly<Record<CheckName, CheckState>> }) {
  const { t } = goLiveText.useTexts();
  return (
    <section className="creator-go-live-checks" aria-label={t('check.title')}>
      <ul>
        {keysOf(states).map(name => (
          <li key={name} data-state={states[name]}>
            <Icon name={icons[states[name]]} size={16} filled={states[name] === 'failed'} />
            {t(`check.${name}`)}
          </li>
        ))}
      </ul>
    </section>
  );
}
