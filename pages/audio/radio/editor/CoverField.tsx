import { useEffect, useRef, useState } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';
import { AudioCover } from '../../frame/AudioCover.tsx';
import { coverRules } from '../../frame/coverRules.ts';
import { radioText } from '../parts/radioText.ts';
import './CoverField.css';

interface CoverFieldProps {
  /** Of the broadcast. */
  id: string;
  coverUrl: string | null;
  file: File | undefined;
  onChoose(file: File): void;
}

/** Shows the picture of a broadcast and takes another one, unless it can't be used. */
export function CoverField({ id, coverUrl, file, onChoose }: CoverFieldProps) {
  const { t } = radioText.useTexts();
  const input = useRef<HTMLInputElement>(null);
  const [fault, setFault] = useState<'editor.coverType' | 'editor.coverSize'>();
  const [preview, setPreview] = useState<string>();
  useEffect(() => {
    if (!file) return undefined;
    const address = URL.createObjectURL(file);
    setPreview(address);
    return () => URL.revokeObjectURL(address);
  }, [file]);

  function choose(chosen: File) {
    const hasSize = chosen.size > 0 && chosen.size <= coverRules.largest;
    const found = chosen.type in coverRules.types ? !hasSize && 'editor.coverSize' : 'editor.coverType';
    setFault(found || undefined);
    if (!found) onChoose(chosen);
  }
  const label = t(file || coverUrl ? 'editor.replaceCover' : 'editor.addCover');
  return (
    <div className="audio-cover-field">
      <AudioCover audio={{ id, coverUrl: preview ?? coverUrl }} />
      <div>
        <FileInput
          ref={input}
          label={label}
          accept={Object.keys(coverRules.types).join()}
          onChoose={([first]) => choose(first)}
        />
        <Button icon="image" onClick={() => input.current?.click()}>
          {label}
        </Button>
        <small role={fault && 'alert'} data-useless={fault !== undefined}>
          {t(fault ?? 'editor.coverHint')}
        </small>
      </div>
    </div>
  );
}
