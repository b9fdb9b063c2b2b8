import { useState } from 'react';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { clipsText } from '../texts/clipsText.ts';
import type { ClipItem } from './clipRecords.ts';
import { clipsService } from './clipsService.ts';
import { ClipComments } from './parts/ClipComments.tsx';
import './ClipDiscussionPanel.css';

interface ClipDiscussionPanelProps {
  item: ClipItem;
  /** To report the clip instead of talking about it. */
  report?: boolean;
  onClose: () => void;
}

/** Fills an aside or a dialog: what people say about a clip, or the way to report it. */
export function ClipDiscussionPanel({ item, report = false, onClose }: ClipDiscussionPanelProps) {
  const { t } = clipsText.useTexts();
  const texts = useUiTexts();
  const title = t(report ? 'report.title' : 'card.comments');
  return (
    <section className="clips-discussion" aria-label={title}>
      <header>
        <h2>{title}</h2>
        <IconButton icon="close" label={texts.close} onClick={onClose} />
      </header>
      {report ? <ReportForm item={item} onClose={onClose} /> : <ClipComments item={item} />}
    </section>
  );
}

function ReportForm({ item, onClose }: Pick<ClipDiscussionPanelProps, 'item' | 'onClose'>) {
  const { t } = clipsText.useTexts();
  const explain = useCoreSocialError();
  const [isBusy, setBusy] = useState(false);
  const [refusal, setRefusal] = useState<ServiceError>();

  async function send() {
    setBusy(true);
    const answer = await clipsService.report(item.id, 'other');
    setBusy(false);
    if (!answer.ok) return setRefusal(answer.error);
    pushToast(t('report.sent'), 'success');
    onClose();
  }
  return (
    <div className="clips-report">
      <p>{t('report.body', { title: item.title })}</p>
      {refusal && <p role="alert">{explain(refusal)}</p>}
      <Button kind="danger" busy={isBusy} onClick={() => void send()}>
        {t('report.send')}
      </Button>
    </div>
  );
}
