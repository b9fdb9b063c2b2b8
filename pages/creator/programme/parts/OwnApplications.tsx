/*
 * Draws one row for each application in the order it was given, without sorting. nameStatus
 * reduces the raw status to a group, and that group picks both the colour and the text of the tag.
 */
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag, type TagProps } from '#ui/controls/Tag.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { nameStatus } from '../nameStatus.ts';
import type { PublisherApplication } from '../programRecords.ts';
import './OwnApplications.css';

/**
 * Groups that aren't listed, such as 'closed', give undefined, and the tag gets no tone.
 */
const tones: Partial<Record<ReturnType<typeof nameStatus>, TagProps['tone']>> = {
  approved: 'success',
  review: 'accent',
  action: 'ember',
};

/** Everything that somebody has sent, the latest first. */
export function OwnApplications({ applications }: { applications: readonly PublisherApplication[] }) {
  const { t } = useTranslation('publisher');
  const { t: tSettings } = useSettingsTranslation();
  return (
    <section className="creator-program-applications" aria-label={t('apply.applicationsTitle')}>
      <GroupHeading>{t('apply.applicationsTitle')}</GroupHeading>
      {applications.map(({ id, displayPublisherName, applicationType, status, submittedAt }) => {
        // 'under_review' becomes 'review', with the tone 'accent' and the text
        // 'applications.review'. A status nobody listed asks for 'applications.unknown'.
        const standing = nameStatus(status);
        // Any type other than 'publisher' reads as creator. In the detail below, a missing day is
        // filtered out before joining, so no dot is left hanging behind the kind.
        const kind = t(applicationType === 'publisher' ? 'apply.typePublisher' : 'apply.typeCreator');
        return (
          <ListRow
            key={id}
            title={displayPublisherName}
            detail={[kind, submittedAt && dateTimeService.formatEventDay(submittedAt)].filter(Boolean).join(' · ')}
            end={<Tag tone={tones[standing]}>{tSettings(`applications.${standing}`)}</Tag>}
          />
        );
      })}
    </section>
  );
}
