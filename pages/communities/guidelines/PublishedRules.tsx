import { useId } from 'react';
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
  const { t } = useTranslation('community');
  const heading = useId();
  return (
    <section className="communities-rules" aria-labelledby={heading}>
      <header>
        <h3 id={heading}>{t('rules.title')}</h3>
        <small>{t('privateInvite.rulesVersion', { version })}</small>
      </header>
      <ol>
        {rules.map(({ id, title, body, required }) => (
          <li key={id}>
            <strong>
              {title} {required === false && <Tag>{t('rules.optional')}</Tag>}
            </strong>
            <p>{body}</p>
          </li>
        ))}
      </ol>
    </section>
  );
}
