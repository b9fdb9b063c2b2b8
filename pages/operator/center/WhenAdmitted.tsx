import { useSecondFactor } from '#account/screens/useSecondFactor.ts';
import { useFailure } from '#core/loading/useFailure.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { explainFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded, type WhenLoadedProps } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { wantsSecondFactor } from './wantsSecondFactor.ts';

interface WhenAdmittedProps<Data> extends WhenLoadedProps<Data> {
  /** What is said where it can't be read, in place of the words for each reason. */
  failure?: string | undefined;
}

/** Draws what an operator reads. Where only a second factor is missing for it, they give it there. */
export function WhenAdmitted<Data>({ failure, ...props }: WhenAdmittedProps<Data>) {
  const { loaded, topic } = props;
  const { retry } = useUiTexts();
  const locale = useLocale();
  const { label, busy, onSelect } = useSecondFactor(loaded.reload);
  const refusal = useFailure(loaded);
  if (refusal && failure !== undefined && !wantsSecondFactor(refusal)) {
    return <ErrorStateCard title={failure} retryLabel={retry} onRetry={loaded.reload} />;
  }
  if (!refusal || !wantsSecondFactor(refusal)) return <WhenLoaded {...props} />;
  return (
    <ErrorStateCard icon="lock" title={explainFailure(refusal, locale, true, topic)}>
      <Button kind="primary" busy={busy} onClick={onSelect}>
        {label}
      </Button>
    </ErrorStateCard>
  );
}
