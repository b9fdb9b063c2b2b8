import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { Outcome } from './useOutcome.ts';
import './ExpressionPanel.css';

interface ExpressionPanelProps {
  icon: IconName;
  title: string;
  text: string;
  children: ReactNode;
}

/** Where a community's emojis or stickers are looked after. */
export function ExpressionPanel({ icon, title, text, children }: ExpressionPanelProps) {
  const { t } = useTranslation('community');
  return (
    <section className="chat-expressions" aria-label={title}>
      <header>
        <div>
          <small>{t('expression.eyebrow')}</small>
          <h2>{title}</h2>
          <p>{text}</p>
        </div>
        <Icon name={icon} size="xl" />
      </header>
      {children}
    </section>
  );
}

interface ExpressionFormProps {
  title: string;
  hint: string;
  action: ReactNode;
  children: ReactNode;
}

export const ExpressionForm = ({ title, hint, action, children }: ExpressionFormProps) => (
  <fieldset className="chat-expression-form" aria-label={title}>
    <div>
      <h3>{title}</h3>
      <p>{hint}</p>
    </div>
    {action}
    <div>{children}</div>
  </fieldset>
);

export const OutcomeNotice = ({ outcome }: { outcome: Outcome | undefined }) =>
  outcome && (
    <Notice tone={outcome.isFailure ? 'danger' : 'success'} icon={outcome.isFailure ? 'warning' : 'checkCircle'}>
      {outcome.text}
    </Notice>
  );
