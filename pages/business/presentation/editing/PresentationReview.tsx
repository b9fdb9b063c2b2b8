import { Fragment } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { OwnerSectionProps } from '../../owner/ownerSections.ts';
import { listProducts } from '../presentationContent.ts';
import type { PresentationEditorRead, PresentationRevision } from '../presentationService.ts';
import { showcaseText } from './showcaseText.ts';
import type { PresentationWork } from './usePresentationController.ts';

interface PresentationReviewProps extends Pick<OwnerSectionProps, 'business'> {
  own: PresentationEditorRead;
  /** Something is written that isn't saved. */
  isDirty: boolean;
  /** Nobody can see one of the products any more. */
  hasGone: boolean;
  work: PresentationWork | undefined;
  onSubmit: () => void;
  onPublish: (revision: PresentationRevision) => void;
  onUnpublish: () => void;
}

const tones = { submitted: 'ember', approved: 'success', rejected: 'warning' } as const;

/** How far a presentation is on its way to everybody, and the next step. */
export function PresentationReview(props: PresentationReviewProps) {
  const { business, own, isDirty, hasGone, work, onSubmit, onPublish, onUnpublish } = props;
  const { t } = showcaseText.useTexts();
  const shell = useShell();
  const { can, revisions, publication } = own;
  const [latest] = revisions;
  const canSubmit = can.submit && listProducts(own.draft.content).length > 0;
  const isShown = ({ revisionId }: PresentationRevision) =>
    publication?.state === 'published' && publication.revisionId === revisionId;
  const approved = revisions.find(({ status }) => status === 'approved');
  const next = can.publish && approved && !isShown(approved) ? approved : undefined;

  async function ask(what: 'submit' | 'publish' | 'unpublish', act: () => void, which = '') {
    const question = { title: t(`${what}.question`), body: `${which}${t(`${what}.body`)}`, verb: t(`${what}.verb`) };
    if (await askToConfirm(shell, question)) act();
  }
  /** Several may be approved, and everybody sees the one that was pressed. */
  const publish = (revision: PresentationRevision) =>
    void ask('publish', () => onPublish(revision), `${t('version', { number: revision.version })}. `);
  return (
    <aside aria-label={t('review.title')}>
      <GroupHeading>{t('review.title')}</GroupHeading>
      {!business.publicSlug && <Notice icon="eyeOff">{t('review.closed')}</Notice>}
      <KeyValue
        rows={[
          { label: t('review.latest'), value: t(latest ? `state.${latest.status}` : 'state.none') },
          {
            label: t('review.public'),
            value: publication
              ? `${t(`public.${publication.state}`)} · ${t('version', { number: publication.version })}`
              : t('public.none'),
          },
        ]}
      />
      {latest?.status === 'submitted' && hasGone && (
        <Notice tone="warning" icon="warning">
          {t('review.gone')}
        </Notice>
      )}
      {latest?.decisionReason && (
        <Notice tone={latest.status === 'rejected' ? 'warning' : 'success'}>{latest.decisionReason}</Notice>
      )}
      {canSubmit && isDirty && <p>{t('review.saveFirst')}</p>}
      {canSubmit && (
        <Button
          kind={isDirty || next ? 'default' : 'primary'}
          busy={work === 'submit'}
          disabled={isDirty}
          onClick={() => void ask('submit', onSubmit)}
        >
          {t('submit.verb')}
        </Button>
      )}
      {next && (
        <Button kind={isDirty ? 'default' : 'primary'} busy={work === 'publish'} onClick={() => publish(next)}>
          {t('publish.verb')}
        </Button>
      )}
      {can.unpublish && (
        <Button kind="quiet" busy={work === 'unpublish'} onClick={() => void ask('unpublish', onUnpublish)}>
          {t('unpublish.verb')}
        </Button>
      )}
      {revisions.length > 1 && (
        <section>
          <GroupHeading>{t('history')}</GroupHeading>
          {revisions.map(revision => (
            <Fragment key={revision.revisionId}>
              <ListRow
                title={t('version', { number: revision.version })}
                detail={dateTimeService.formatCompactDateTime(revision.submittedAt)}
                end={
                  can.publish && revision.status === 'approved' && revision !== next && !isShown(revision) ? (
                    <Button size="s" onClick={() => publish(revision)}>
                      {t('publish.verb')}
                    </Button>
                  ) : (
                    <Tag tone={tones[revision.status]}>
                      {t(isShown(revision) ? 'public.published' : `state.${revision.status}`)}
                    </Tag>
                  )
                }
              />
              {revision !== latest && revision.decisionReason && (
                <p>
                  <bdi>{revision.decisionReason}</bdi>
                </p>
              )}
            </Fragment>
          ))}
        </section>
      )}
    </aside>
  );
}
