import { useRef } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { ImportDialog } from '../dialogs/ImportDialog.tsx';
import { explainFaults } from '../dialogs/useSavePlan.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { useSaveFile } from '../frame/useSaveFile.ts';
import { openPlanFile, toPlanFile } from '../plan/planFile.ts';
import { growthStages } from '../plan/vocabulary.ts';

/** Where numbers could come from, and the plan as a file. */
export function Sources() {
  const { t, plan, measured, show } = usePlanning();
  const chooser = useRef<HTMLInputElement>(null);
  const saveFile = useSaveFile();
  async function save() {
    const file = JSON.stringify(toPlanFile(plan), null, 2);
    if (await saveFile('zuvan-operasyon-buyume-planlari.json', file)) pushToast(t('planReady'), 'success');
  }
  async function open(file: File) {
    const checked = await openPlanFile(file);
    // Whoever has left the view in the meantime no longer asks for it.
    if (!chooser.current) return;
    if (checked === 'unreadable') pushToast(t('unreadablePlan'), 'error');
    else if (checked.ok) show(<ImportDialog opened={checked.data} />);
    else pushToast(explainFaults(checked, t), 'error');
  }
  return (
    <>
      <section>
        <GroupHeading>{t('planFile')}</GroupHeading>
        <div className="planning-buttons">
          <Button icon="download" onClick={save}>
            {t('saveFile')}
          </Button>
          <Button icon="document" onClick={() => chooser.current?.click()}>
            {t('openFile')}
          </Button>
          <FileInput
            ref={chooser}
            label={t('openFile')}
            accept="application/json,.json"
            onChoose={([file]) => void open(file)}
          />
        </div>
      </section>
      <section>
        <GroupHeading>{t('view.health')}</GroupHeading>
        {measured && (
          <ListRow
            title={t('localAppMeasurement')}
            end={
              <Tag size="m" tone="success">
                {t('connected')}
              </Tag>
            }
          />
        )}
        {growthStages.map(stage => (
          <ListRow
            key={stage}
            title={t(`growthSource.${stage}`)}
            detail={t(`growth.${stage}`)}
            end={<Tag size="m">{t('notConnected')}</Tag>}
          />
        ))}
      </section>
    </>
  );
}
