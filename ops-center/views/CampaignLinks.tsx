import { type SubmitEvent, useState } from 'react';
import { clipboardService } from '#core/platform/clipboardService.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { explainFaults } from '../dialogs/useSavePlan.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { buildUtm, type LinkParts, linkParts } from '../plan/campaignLink.ts';
import type { Checked } from '../plan/checked.ts';

const labels = {
  source: 'campaignSource',
  medium: 'campaignMedium',
  campaign: 'campaign',
  content: 'campaignContent',
} as const;

/** Writes an address that tells where its visitors come from. */
export function CampaignLinks() {
  const { t } = usePlanning();
  const [parts, setParts] = useState<LinkParts>({ source: '', medium: '', campaign: '', content: '' });
  const [built, setBuilt] = useState<Checked<string>>();
  function build(event: SubmitEvent) {
    event.preventDefault();
    setBuilt(buildUtm(parts));
  }
  async function copy(link: string) {
    const { ok } = await clipboardService.copyText(link);
    pushToast(t(ok ? 'copied' : 'copyFailed'), ok ? 'success' : 'error');
  }
  return (
    <Form className="planning-link" onSubmit={build}>
      {linkParts.map(part => (
        <Field key={part} label={t(labels[part])}>
          <TextInput
            value={parts[part]}
            onChange={text => {
              setParts({ ...parts, [part]: text });
              setBuilt(undefined);
            }}
          />
        </Field>
      ))}
      <Button type="submit" kind="primary">
        {t('createLink')}
      </Button>
      {built && !built.ok && (
        <Notice tone="danger" icon="warning">
          {t('linkFailed')} {explainFaults(built, t)}
        </Notice>
      )}
      {built?.ok && (
        <output>
          <code>{built.data}</code>
          <Button icon="copy" onClick={() => copy(built.data)}>
            {t('copyLink')}
          </Button>
        </output>
      )}
    </Form>
  );
}
