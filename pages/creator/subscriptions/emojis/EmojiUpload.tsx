import { type SubmitEvent, useRef, useState } from 'react';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { channelSubscriptionText } from '../channelSubscriptionText.ts';
import { emojiDesk } from '../emojiDesk.ts';
import type { SubscriptionTier } from '../subscriptionPrices.ts';
import { TierSelect } from './TierSelect.tsx';

/** Hands in a new emoji. Somebody looks at it before supporters can write it. */
export function EmojiUpload({ onUploaded }: { onUploaded(): void }) {
  const { t } = channelSubscriptionText.useTexts();
  const chooser = useRef<HTMLInputElement>(null);
  const [name, setName] = useState('');
  const [tier, setTier] = useState<SubscriptionTier>(1);
  const [file, setFile] = useState<File>();
  const [isBusy, setBusy] = useState(false);

  async function upload(event: SubmitEvent) {
    event.preventDefault();
    if (!file || isBusy) return;
    setBusy(true);
    const answer = await emojiDesk.upload(name, tier, file);
    setBusy(false);
    if (!answer.ok) return pushFailure(answer.error, 'subscriptionChange');
    setName('');
    setTier(1);
    setFile(undefined);
    pushToast(t('emoji.uploaded'), 'success');
    onUploaded();
  }
  return (
    <Form className="creator-emoji-fields" onSubmit={event => void upload(event)}>
      <Field label={t('emoji.name')} required>
        <TextInput required minLength={2} maxLength={32} disabled={isBusy} value={name} onChange={setName} />
      </Field>
      <Field label={t('tier')}>
        <TierSelect value={tier} disabled={isBusy} onChange={setTier} />
      </Field>
      <Field label={t('emoji.file')}>
        <Button icon="image" disabled={isBusy} onClick={() => chooser.current?.click()}>
          {file?.name ?? t('emoji.choose')}
        </Button>
        <FileInput
          ref={chooser}
          accept="image/png,image/jpeg,image/webp,image/gif"
          label={t('emoji.file')}
          onChoose={([chosen]) => setFile(chosen)}
        />
      </Field>
      <Button type="submit" kind="primary" busy={isBusy} disabled={!file || name.trim().length < 2}>
        {t('emoji.upload')}
      </Button>
    </Form>
  );
}
