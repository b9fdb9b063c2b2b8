import type { PointerEvent } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { useImageAddress } from '#ui/media/useImageAddress.ts';
import { moveCrop, type PictureSize, type ProfileMediaCrop, placeInFrame } from '../crop.ts';
import type { ProfileMediaKind } from '../mediaRecord.ts';
import { pictureKinds } from './pictureKinds.ts';

interface CropStageProps {
  kind: ProfileMediaKind;
  file: File;
  size: PictureSize;
  crop: ProfileMediaCrop;
  onChange: (crop: ProfileMediaCrop) => void;
}

const percent = (part: number) => `${part * 100}%`;

/** The picture under its window. It can be drawn and zoomed there, as with the sliders beside it. */
export function CropStage({ kind, file, size, crop, onChange }: CropStageProps) {
  const { t } = useSettingsTranslation();
  const address = useImageAddress(file);
  const frame = pictureKinds[kind].size;
  const place = placeInFrame(size, frame, crop);

  function draw({ buttons, movementX, movementY, currentTarget, pointerId }: PointerEvent<HTMLElement>) {
    if (!buttons || currentTarget.closest(':disabled')) return;
    currentTarget.setPointerCapture(pointerId);
    const { width, height } = currentTarget.getBoundingClientRect();
    onChange(moveCrop(size, frame, crop, movementX / width, movementY / height));
  }

  return (
    <div className="people-crop-stage">
      <div
        className="people-crop-window"
        style={{ aspectRatio: `${frame.width} / ${frame.height}` }}
        onPointerMove={draw}
        onWheel={({ deltaY }) => onChange({ ...crop, zoom: Math.max(1, Math.min(3, crop.zoom - deltaY / 1000)) })}
      >
        {address && (
          <PageImage
            src={address}
            alt={t('profileMedia.cropPreviewAlt')}
            draggable={false}
            style={{
              left: percent(place.x),
              top: percent(place.y),
              width: percent(place.width),
              height: percent(place.height),
              rotate: `${crop.rotation}deg`,
            }}
          />
        )}
        <i />
      </div>
    </div>
  );
}
