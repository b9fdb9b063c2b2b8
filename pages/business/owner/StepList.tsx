import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import './StepList.css';

export interface Step {
  readonly key: string;
  readonly label: string;
  readonly isDone?: boolean;
  /** Leads to where it is done, if this person can do it. */
  readonly go?: (() => void) | undefined;
}

/** What has to be done for something else to happen. */
export function StepList({ steps }: { steps: readonly Step[] }) {
  const { t } = useTranslation('common');
  return (
    <ul className="business-owner-steps">
      {steps.map(({ key, label, isDone = false, go }) => (
        <li key={key} data-done={isDone}>
          {isDone ? <Icon name="checkCircle" size={18} filled title={t('action.done')} /> : <i />}
          {go ? (
            <button type="button" onClick={go}>
              {label}
            </button>
          ) : (
            <span>{label}</span>
          )}
        </li>
      ))}
    </ul>
  );
}
