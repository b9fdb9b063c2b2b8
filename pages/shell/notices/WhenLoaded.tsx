import type { ReactNode } from 'react';
import { useFailure } from '#core/loading/useFailure.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { Heard } from '#ui/controls/Heard.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { explainFailure } from './socialError.ts';

export interface WhenLoadedProps<Data> {
  loaded: Loaded<Data>;
  /** Holds the place of what is awaited. */
  skeleton?: ReactNode;
  /** What that says to those who don't see it. */
  awaited?: string;
  /** Stands in place of an empty list. */
  empty?: ReactNode;
  /** Of texts that say more of its refusals: see `explainCode`. */
  topic?: string;
  /** What it says when it couldn't be read: whatever the reason, or where its topic has no words for that. */
  failure?: string | undefined;
  /** What reads it again, where that has a name of its own. */
  retryLabel?: string;
  /** What that is called for those who hear it, where the button alone says too little. */
  retryName?: string | undefined;
  children(data: Data): ReactNode;
}

/** Draws what a view reads with `useLoaded`: awaited, failed, empty or there. */
export function WhenLoaded<Data>(props: WhenLoadedProps<Data>) {
  const { loaded, skeleton = <Skeleton />, awaited, empty, topic, children } = props;
  const texts = useUiTexts();
  const { retryLabel = texts.retry, retryName, failure } = props;
  const locale = useLocale();
  const refusal = useFailure(loaded);
  const explain = (error: ServiceError) =>
    (error.code !== 'NOT_OFFERED' && !topic && failure) || explainFailure(error, locale, true, topic, failure);

  if (loaded.state === 'waiting') {
    return (
      <>
        {awaited && (
          <span role="status">
            <Heard>{awaited}</Heard>
          </span>
        )}
        {skeleton}
      </>
    );
  }
  if (refusal?.code === 'NOT_OFFERED') return <ErrorStateCard state="empty" title={explain(refusal)} />;
  if (loaded.state === 'failed') {
    return (
      <ErrorStateCard title={explain(refusal!)} retryLabel={retryLabel} retryName={retryName} onRetry={loaded.reload} />
    );
  }
  const { data, error, reload } = loaded;
  return (
    <>
      {error && (
        <Notice tone="warning" icon="warning" action={{ label: retryLabel, onSelect: reload }}>
          {explain(error)}
        </Notice>
      )}
      {empty !== undefined && Array.isArray(data) && !data.length ? empty : children(data)}
    </>
  );
}
