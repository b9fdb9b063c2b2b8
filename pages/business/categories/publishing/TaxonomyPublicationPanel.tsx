import { useState } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Timeline } from '#ui/lists/Timeline.tsx';
import { openBusiness } from '../../opening/openBusiness.ts';
import type { OwnerSectionProps } from '../../owner/ownerSections.ts';
import { productText } from '../../products/productText.ts';
import { isPublishable } from '../categoryPublishingService.ts';
import type { TaxonomyPublicationView } from './useTaxonomyPublication.ts';
import './TaxonomyPublicationPanel.css';

interface CategoryPublishingProps extends Pick<OwnerSectionProps, 'business'> {
  publishing: TaxonomyPublicationView;
}

/** What somebody is about to do, with what they saw. */
interface Question {
  readonly title: string;
  readonly body: string;
  readonly verb: string;
  readonly act: () => Promise<ServiceResult>;
}

/** The backend names no more. */
const mostRevisions = 25;

const stateNames = { submitted: 'submitted', approved: 'approved', rejected: 'requires_changes' } as const;

/** How far the categories are on their way to everybody: what was decided, and the next step. */
export function TaxonomyPublicationPanel({ business, publishing }: CategoryPublishingProps) {
  const { t } = useTranslation('categories');
  const { t: tProduct } = productText.useTexts();
  const shell = useShell();
  const [asked, setAsked] = useState<Question>();
  const { publicSlug: businessSlug } = business;
  const number = (version: string, time: string) =>
    `${t('revision', { number: version })} · ${dateTimeService.formatCompactDateTime(time)}`;
  return (
    <>
      <WhenLoaded loaded={publishing.loaded} skeleton={<Skeleton shape="line" rows={2} />} topic="publicationRead">
        {({ data: standing }) => {
          const { revisions, publication, draft, can } = standing;
          const [latest] = revisions;
          const approved = revisions.find(one => isPublishable(standing, one));
          const live = revisions.find(one => one.revisionId === publication?.revisionId);
          const isOutdated = latest !== undefined && latest.sourceDraftVersion !== draft.sourceDraftVersion;
          return (
            <section className="business-category-publishing" aria-label={t('publishing.title')}>
              <GroupHeading hint={t('publishing.separate')}>{t('publishing.title')}</GroupHeading>
              <KeyValue
                rows={[
                  {
                    label: tProduct('review.latest'),
                    value: isOutdated
                      ? t('changed')
                      : tProduct(latest ? `state.${stateNames[latest.status]}` : 'review.none'),
                  },
                  {
                    label: t('current'),
                    value: publication
                      ? number(publication.publicationVersion, publication.publishedAt)
                      : t('current.none'),
                  },
                ]}
              />
              {isOutdated && <p>{t('outdated')}</p>}
              {can.submit && (
                <Button
                  kind="primary"
                  onClick={() =>
                    setAsked({
                      title: t('submit.question'),
                      body: t('submit.body'),
                      verb: t('submit.confirm'),
                      act: () => publishing.submit(standing),
                    })
                  }
                >
                  {tProduct('submit.verb')}
                </Button>
              )}
              {approved && (
                <Button
                  kind="primary"
                  onClick={() =>
                    setAsked({
                      title: t('publish.question'),
                      body: t('publish.body'),
                      verb: t('publish.confirm'),
                      act: () => publishing.publish(standing, approved),
                    })
                  }
                >
                  {t('publish.verb')}
                </Button>
              )}
              {businessSlug && live && (
                <Button
                  kind="quiet"
                  icon="eye"
                  onClick={() =>
                    void openBusiness(shell, { businessSlug, productSlug: null, variantId: null, countryCode: null })
                  }
                >
                  {t('view')}
                </Button>
              )}
              {revisions.length > 0 && (
                <>
                  <GroupHeading hint={revisions.length < mostRevisions ? undefined : t('history.latest')}>
                    {t('history')}
                  </GroupHeading>
                  <Timeline
                    rows={revisions.map(one => ({
                      id: one.revisionId,
                      // Operators no longer look at what has changed since.
                      title:
                        one.status === 'submitted' && one.sourceDraftVersion !== draft.sourceDraftVersion
                          ? t('overtaken')
                          : tProduct(`state.${one === live ? 'published' : stateNames[one.status]}`),
                      text: one.decisionReason && <bdi>{one.decisionReason}</bdi>,
                      detail: number(one.version, one.submittedAt),
                    }))}
                  />
                </>
              )}
            </section>
          );
        }}
      </WhenLoaded>
      {asked && (
        <FormDialog
          size="s"
          title={asked.title}
          verb={asked.verb}
          retryVerb={t('retry.action')}
          topic="publicationRefusal"
          onSubmit={asked.act}
          onClose={() => setAsked(undefined)}
        >
          <p>{asked.body}</p>
        </FormDialog>
      )}
    </>
  );
}
