import type { KeyboardEvent, MouseEvent } from 'react';
import { Slider } from '#ui/choices/Slider.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { EditorSelectField, NamedField } from '../fields/EditorSelectField.tsx';
import { productText } from '../productText.ts';
import type { ItemOf } from '../structuredProductDetails.ts';
import type { PartProps } from './partProps.ts';
import { SectionPart } from './SectionPart.tsx';
import { WordsFields } from './WordsFields.tsx';

interface HotspotsPartProps extends PartProps<'hotspots'> {
  addresses: ReadonlyMap<string, string>;
}

/** Places on a picture that have something to say. */
export function HotspotsPart({ choices, addresses, ...part }: HotspotsPartProps) {
  const { t } = productText.useTexts();
  const { media } = choices;
  const [first] = media;
  if (!first) return null;
  const make = (): ItemOf<'hotspots'> => ({
    id: crypto.randomUUID(),
    mediaId: first.value,
    x: 0.5,
    y: 0.5,
    title: '',
    description: '',
    detailMediaId: null,
  });
  return (
    <SectionPart
      {...part}
      part="hotspots"
      title={t('hotspot.title')}
      titleOf={({ title }) => title || t('hotspot.new')}
      add={{ label: t('hotspot.add'), make }}
    >
      {({ mediaId, x, y, title, description, detailMediaId }, change) => (
        <>
          <SpotPicture address={addresses.get(mediaId)} x={x} y={y} onPoint={change} />
          {!addresses.has(mediaId) && <p className="business-product-hint">{t('hotspot.help')}</p>}
          <div className="business-fields">
            <Slider label={t('hotspot.x')} value={Math.round(x * 100)} onChange={next => change({ x: next / 100 })} />
            <Slider label={t('hotspot.y')} value={Math.round(y * 100)} onChange={next => change({ y: next / 100 })} />
            <EditorSelectField
              label={t('media.one')}
              options={media}
              value={mediaId}
              onChange={mediaId => change({ mediaId })}
            />
            <NamedField
              label={t('hotspot.detail')}
              none={t('choice.none')}
              options={media}
              value={detailMediaId}
              onChange={detailMediaId => change({ detailMediaId })}
            />
          </div>
          <WordsFields title={title} description={description} onChange={change} />
        </>
      )}
    </SectionPart>
  );
}

interface SpotPictureProps {
  address: string | undefined;
  x: number;
  y: number;
  onPoint(at: { x: number; y: number }): void;
}

/** In hundredths of the picture. */
const steps: Readonly<Record<string, readonly [number, number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};
const within = (share: number) => Math.min(1, Math.max(0, Math.round(share * 100) / 100));

/** The picture, or a diagram of the position where the picture can't be seen here. */
function SpotPicture({ address, x, y, onPoint }: SpotPictureProps) {
  const { t } = productText.useTexts();
  function point({ currentTarget, clientX, clientY }: MouseEvent) {
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    onPoint({ x: within((clientX - left) / width), y: within((clientY - top) / height) });
  }
  function step(event: KeyboardEvent) {
    const by = steps[event.key];
    if (!by) return;
    event.preventDefault();
    onPoint({ x: within(x + by[0] / 100), y: within(y + by[1] / 100) });
  }
  return (
    <figure
      className="business-spot-picture"
      data-plain={!address}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys choose a place on it
      tabIndex={0}
      aria-label={t('hotspot.moveAria')}
      onClick={point}
      onKeyDown={step}
    >
      {address ? <PageImage src={address} alt="" draggable={false} /> : <figcaption>{t('hotspot.diagram')}</figcaption>}
      <i style={{ left: `${x * 100}%`, top: `${y * 100}%` }} />
    </figure>
  );
}
