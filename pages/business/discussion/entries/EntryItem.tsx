import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import type { ProductVariant } from '../../product/publishedProduct.ts';
import type { ShownProduct } from '../../product/shownProduct.ts';
import { unsavedWork } from '../../unsaved/unsavedWork.ts';
import { AskedVariant } from '../AskedVariant.tsx';
import type { DiscussionEntry } from '../entry.ts';
import { isWrittenBelow } from '../writing/entryDrafts.ts';
import { EntryBody } from './EntryBody.tsx';
import { EntryThread } from './EntryThread.tsx';

interface EntryItemProps {
  entry: DiscussionEntry;
  target: ShownProduct;
  variants: readonly ProductVariant[];
  onChanged(): void;
}

/** A question or a comment, and on demand what others say to it. Whoever wrote it reads that at once. */
export function EntryItem({ entry, target, variants, onChanged }: EntryItemProps) {
  const { t } = useTranslation('discussion');
  const { t: tCommon } = useTranslation('common');
  const { userId, use } = useShell();
  const drafts = use(unsavedWork);
  const isQuestion = entry.kind === 'question';
  const answers = (isQuestion ? entry.answerCount : entry.replyCount) ?? 0;
  const openLabel = isQuestion ? 'thread.openAnswers' : 'thread.openReplies';
  const person = entry.author?.person;
  const isOwn = person?.state === 'visible' && person.userId === userId;
  const [chosen, setOpen] = useState<boolean | undefined>(() => isWrittenBelow(drafts, entry) || undefined);
  const isOpen = chosen ?? (isOwn && entry.state === 'published' && answers > 0);
  // What holds for one variant may not hold for the one that the reader sees.
  const { variantId } = entry.originalReference;
  const isAboutOther = isQuestion && variantId !== null && variantId !== target.variantId;
  return (
    <li className="business-entry">
      <EntryBody entry={entry} target={target} mayManage={isOwn} onChanged={onChanged}>
        {isAboutOther && (
          <small>
            <AskedVariant variantId={variantId} variants={variants} />
          </small>
        )}
        <footer>
          <Button
            size="s"
            kind="quiet"
            icon={answers || isOpen ? 'messageCircle' : 'reply'}
            aria-expanded={isOpen}
            onClick={() => setOpen(!isOpen)}
          >
            {isOpen ? tCommon('action.close') : answers ? `${t(openLabel)} ${answers}` : t('thread.reply')}
          </Button>
          {isQuestion && entry.hasBusinessAnswer && <Tag tone="accent">{t('thread.byBusiness')}</Tag>}
          {isQuestion && answers > 0 && !entry.hasBusinessAnswer && <Tag>{t('thread.answered')}</Tag>}
          {isQuestion && !answers && !isOpen && <small>{t('thread.unanswered')}</small>}
        </footer>
        {isOpen && <EntryThread parent={entry} target={target} onChanged={onChanged} />}
      </EntryBody>
    </li>
  );
}
