import { useSecondFactor } from '#account/screens/useSecondFactor.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { explainFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded, type WhenLoadedProps } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { wantsSecondFactor } from './wantsSecondFactor.ts';

/** Draws what an operator reads. Where only a second factor is missing for it, they give it there. */
export function WhenAdmitted<Data>(props: WhenLoadedProps<Data>) {
  const { loaded, topic } = props;
  const locale = useLocale();
  const { label, busy, onSelect } = useSecondFactor(loaded.reload);
  if (loaded.state !== 'failed' || !wantsSecondFactor(loaded.error)) return <WhenLoaded {...props} />;
  return (
    <ErrorStateCard icon="lock" title={explainFailure(loaded.error, locale, true, topic)}>
      <Button kind="primary" busy={busy} onClick={onSelect}>
        {label}
      </Button>
    </ErrorStateCard>
  );
}
