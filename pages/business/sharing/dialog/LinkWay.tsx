import { useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';

interface LinkWayProps {
  /** Empty until it is known to lead there. */
  link: string;
  name: string;
  /** Answers the link once more, if it still leads anywhere. */
  prepare(): Promise<ServiceResult<string>>;
}

/** The link to a product, to take along or to hand to another application. */
export function LinkWay({ link, name, prepare }: LinkWayProps) {
  const { t } = useTranslation('sharing');
  const [said, setSaid] = useState<'done' | 'failed'>();
  const canHandOn = typeof navigator.share === 'function';

  async function handOn() {
    setSaid(undefined);
    const prepared = await prepare();
    if (!prepared.ok) return setSaid('failed');
    try {
      await navigator.share({ title: name, url: prepared.data });
      setSaid('done');
    } catch (error) {
      // Whoever closes it has nothing to be told.
      if ((error as Error).name !== 'AbortError') setSaid('failed');
    }
  }
  return (
    <>
      <Field label={t('link.label')} hint={canHandOn ? undefined : t('link.elsewhere')}>
        <TextInput
          readOnly
          type="url"
          value={link}
          placeholder={t('preparing')}
          onChange={() => {}}
          onFocus={({ currentTarget }) => currentTarget.select()}
        />
      </Field>
      {canHandOn && (
        <Button icon="share" aria-label={t('link.handOnAria')} disabled={!link} onClick={handOn}>
          {t('link.handOn')}
        </Button>
      )}
      {said && <p role="status">{t(`link.handOn.${said}`)}</p>}
    </>
  );
}
