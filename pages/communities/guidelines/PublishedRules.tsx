import { useId } from 'react';
import { createCopyTable } from '#i18n/copy/copyTable.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import type { CommunityRule } from './communityRulesService.ts';
import './PublishedRules.css';

interface PublishedRulesProps {
  rules: readonly (Pick<CommunityRule, 'id' | 'title' | 'body'> & { required?: boolean })[];
  version: string;
}

/** What a community expects of its members. */
export function PublishedRules({ rules, version }: PublishedRulesProps) {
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
              {title} {required === false && <Tag>{copy.optional}</Tag>}
            </strong>
            <p>{body}</p>
          </li>
        ))}
      </ol>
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
