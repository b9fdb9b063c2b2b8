import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { useFresh } from '../../contract/useFresh.ts';
import type { CategoryDialogProps } from '../arranging/categoryDialog.ts';
import { categorySuggestionService } from '../categorySuggestionService.ts';
import { ChooseSuggestionsDialog } from './ChooseSuggestionsDialog.tsx';
import { DeclarationDialog } from './DeclarationDialog.tsx';

const underWay = ['queued', 'claimed', 'dispatched'];

/** Leads a business that has no categories yet to its first ones: what it says of itself, and what comes of that. */
export function SuggestionDialog({ draft, change, onClose }: CategoryDialogProps) {
  const { t } = useTranslation('categories');
  const { organizationId } = draft;
  const loaded = useFresh(organizationId, () => categorySuggestionService.read(organizationId));
  const setup = loaded.state === 'there' ? loaded.data.data : undefined;
  if (setup?.result) {
    return (
      <ChooseSuggestionsDialog draft={draft} change={change} onClose={onClose} suggestion={setup.result.suggestion} />
    );
  }
  if (setup && !underWay.includes(setup.job?.state ?? '')) {
    return <DeclarationDialog setup={setup} onRequested={next => loaded.update(() => next)} onClose={onClose} />;
  }
  return (
    <Dialog open size="s" title={t('suggest.title')} onClose={onClose}>
      <WhenLoaded loaded={loaded} topic="suggestionRefusal">
        {() => <p>{t('suggest.working')}</p>}
      </WhenLoaded>
    </Dialog>
  );
}
