import { useId } from 'react';
import { createCopyTable } from '#i18n/copy/copyTable.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import type { CommunityRule } from './communityRulesService.ts';
import './RulesToAccept.css';

interface RulesToAcceptProps {
  rules: readonly Pick<CommunityRule, 'id' | 'title' | 'body' | 'required'>[];
  version: string;
  isAccepted: boolean;
  disabled: boolean;
  onAccept(isAccepted: boolean): void;
}

/** What a community expects of its members, and the promise to keep it. */
export function RulesToAccept({ rules, version, isAccepted, disabled, onAccept }: RulesToAcceptProps) {
  const { t, locale } = useTranslation('community');
  const copy = rulesCopy(locale);
  const heading = useId();
  return (
    <section className="communities-rules" aria-labelledby={heading}>
      <header>
        <h3 id={heading}>{copy.title}</h3>
        <small>{t('privateInvite.rulesVersion', { version })}</small>
      </header>
      <ol>
        {rules.map(({ id, title, body, required }) => (
          <li key={id}>
            <strong>
              {title} {!required && <Tag>{copy.optional}</Tag>}
            </strong>
            <p>{body}</p>
          </li>
        ))}
      </ol>
      <Checkbox checked={isAccepted} disabled={disabled} onChange={onAccept} label={t('privateInvite.acceptRules')} />
    </section>
  );
}

const rulesCopy = createCopyTable({
  title: [
    ...(['House rules', 'Kurallar', 'Regeln', 'Les règles', 'Normas'] as const),
    ...(['Le regole', 'Regras', 'Huisregels', 'Zasady', 'Правила'] as const),
  ],
  optional: [
    ...(['Advice', 'Öneri', 'Empfehlung', 'Conseil', 'Consejo'] as const),
    ...(['Consiglio', 'Conselho', 'Advies', 'Zalecenie', 'Совет'] as const),
  ],
});
