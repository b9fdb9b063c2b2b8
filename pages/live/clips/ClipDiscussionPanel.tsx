import { useState } from 'react';
import { useHasLeft } from '#core/loading/useHasLeft.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { pushFailure, useCoreSocialError } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { clipsText } from '../texts/clipsText.ts';
import type { ClipItem } from './clipRecords.ts';
import { clipsService } from './clipsService.ts';
import { ClipComments } from './parts/ClipComments.tsx';
import { DiscussionFrame } from './parts/DiscussionFrame.tsx';

interface ClipDiscussionPanelProps {
  item: ClipItem;
  /** To report the clip instead of talking about it. */
  report?: boolean;
  /** The person has said something. */
  onComment?: () => void;
  onClose: () => void;
}

/** Fills an aside or a dialog: what people say about a clip, or the way to report it. */
export function ClipDiscussionPanel({ report = false, onComment, ...props }: ClipDiscussionPanelProps) {
  return report ? <ReportForm {...props} /> : <ClipComments {...props} onComment={onComment} />;
}

function ReportForm({ item, onClose }: Pick<ClipDiscussionPanelProps, 'item' | 'onClose'>) {
  const { t } = clipsText.useTexts();
  const explain = useCoreSocialError();
  const hasLeft = useHasLeft();
  const [refusal, setRefusal] = useState<ServiceError>();

  async function send() {
    const answer = await clipsService.report(item.id, 'other');
    if (!answer.ok && hasLeft()) return pushFailure(answer.error);
    if (!answer.ok) return setRefusal(answer.error);
    pushToast(t('report.sent'), 'success');
    onClose();
  }
  return (
    <DiscussionFrame title={t('report.title')} onClose={onClose}>
      <div className="clips-report">
        <p>{t('report.body', { title: item.title })}</p>
        {refusal && <p role="alert">{explain(refusal)}</p>}
        <Button kind="danger" onClick={send}>
          {t('report.send')}
        </Button>
      </div>
    </DiscussionFrame>
  );
}
