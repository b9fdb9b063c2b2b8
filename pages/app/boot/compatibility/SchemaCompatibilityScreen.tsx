/*
 * Draws the card that explains a schema mismatch and offers to ask again. The screen value picks
 * the texts and, together with the runtime, decides about updates: a client that is too old gets
 * the lazily loaded update offer outside the browser and a different body text inside it. The
 * retry leaves through onRetry, and the gate that passes it then takes this card down while it
 * asks.
 */
import { useState } from 'react';
import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import type { SchemaScreen } from '#core/backend/schemaCompatibility.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { StartupCard } from '../card/StartupCard.tsx';
import { desktopText } from '../desktopText.ts';

const loadOfferedUpdate = async () => (await import('./OfferedUpdate.tsx')).OfferedUpdate;

const texts = {
  SERVER_UPDATE_REQUIRED: { title: 'schemaServerTitle', body: 'schemaServerBody' },
  CLIENT_UPDATE_REQUIRED: { title: 'schemaClientTitle', body: 'schemaClientBody' },
  SCHEMA_COMPATIBILITY_UNKNOWN: { title: 'schemaUnknownTitle', body: 'schemaUnknownBody' },
} as const;

interface SchemaCompatibilityScreenProps {
  screen: Exclude<SchemaScreen, 'NONE'>;
  onRetry: () => void;
}

/** Stands in place of the application while backend and client don't understand each other. */
export function SchemaCompatibilityScreen({ screen, onRetry }: SchemaCompatibilityScreenProps) {
  const t = desktopText(useLocale());
  const [isRetrying, setRetrying] = useState(false);
  const { title, body } = texts[screen];
  // With this set the retry button steps back from the primary to the default kind.
  const needsUpdate = screen === 'CLIENT_UPDATE_REQUIRED';
  const isWeb = isWebRuntime();
  return (
    <StartupCard icon="lock" eyebrow="Corvela" title={t(title)} data-schema-screen={screen}>
      <p>{t(needsUpdate && isWeb ? 'schemaWebBody' : body)}</p>
      {needsUpdate && !isWeb && <Lazy load={loadOfferedUpdate} props={{}} />}
      <div className="app-startup-actions">
        <Button
          kind={needsUpdate ? 'default' : 'primary'}
          size="l"
          disabled={isRetrying}
          onClick={() => {
            // Nothing here sets this back to false. The gate shows its loading view meanwhile, so
            // another mismatch mounts a new card with an enabled button.
            setRetrying(true);
            onRetry();
          }}
        >
          {t('retrySchema')}
        </Button>
      </div>
    </StartupCard>
  );
}
