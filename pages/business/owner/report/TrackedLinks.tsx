import { useState } from 'react';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { type OrganicSource, organicSources } from '../organicReport.ts';
import type { OwnerSectionProps } from '../ownerSections.ts';
import { type OrganicReport, organicReportService } from './organicReportService.ts';

interface TrackedLinksProps extends Pick<OwnerSectionProps, 'onWork'> {
  organizationId: string;
  links: OrganicReport['links'];
  mayCreate: boolean;
  /** Everybody can see the business. */
  isPublic: boolean;
  onCreated(links: OrganicReport['links']): void;
}

/** Links to the business that tell where a visit came from. */
export function TrackedLinks({ organizationId, links, mayCreate, isPublic, onWork, onCreated }: TrackedLinksProps) {
  const { t } = useTranslation('businessOwner');
  const { t: tCommon } = useTranslation('common');
  const [source, setSource] = useState<OrganicSource>('profile');

  async function create() {
    onWork({ pending: true });
    const answer = await organicReportService.createLinks(organizationId);
    onWork({ pending: false });
    if (answer.ok) onCreated(answer.data);
    else pushFailure(answer.error, 'profileRefusal');
  }
  const link = links && serviceWebOrigin + links[source];
  // Whoever only reads the report waits for links that somebody else creates.
  if (!link && !mayCreate && isPublic) return null;
  return (
    <section className="business-owner-links">
      <GroupHeading>{t('report.tracked')}</GroupHeading>
      {link ? (
        <div className="business-owner-link">
          <Select
            aria-label={t('report.sources')}
            options={organicSources.map(value => ({ value, label: t(`report.from.${value}`) }))}
            value={source}
            onChange={setSource}
          />
          <TextInput
            aria-label={t('report.tracked')}
            value={link}
            readOnly
            onChange={() => {}}
            onFocus={event => event.target.select()}
          />
          <Button icon="copy" onClick={() => void copyWithNotice(link, t('team.copied'))}>
            {tCommon('action.copy')}
          </Button>
        </div>
      ) : mayCreate ? (
        <Button icon="link" onClick={create}>
          {t('report.createLinks')}
        </Button>
      ) : (
        <p>{t('report.linkUnavailable')}</p>
      )}
    </section>
  );
}
