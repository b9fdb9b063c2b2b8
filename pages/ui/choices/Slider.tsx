import { Slider as Range } from '@base-ui/react/slider';
import { useUiSurroundings } from '#ui/surroundings/uiSurroundings.ts';
import './Slider.css';

interface SliderProps {
  value: number;
  onChange: (value: number) => void;
  /** Called once when the thumb is let go, for what is dear to apply. */
  onCommit?: ((value: number) => void) | undefined;
  label?: string | undefined;
  min?: number | undefined;
  max?: number | undefined;
  step?: number | undefined;
  format?: Intl.NumberFormatOptions | undefined;
  disabled?: boolean | undefined;
  className?: string | undefined;
  'aria-label'?: string | undefined;
}

export function Slider({ onChange, onCommit, label, className = '', 'aria-label': name, ...rest }: SliderProps) {
  const { locale } = useUiSurroundings();
  return (
    <Range.Root
      {...rest}
      className={`ui-slider ${className}`}
      locale={locale}
      onValueChange={onChange}
      onValueCommitted={onCommit}
    >
      {label && <Range.Label>{label}</Range.Label>}
      {label && <Range.Value />}
      <Range.Control className="ui-slider-control">
        <Range.Track>
          <Range.Indicator />
          <Range.Thumb className="ui-slider-thumb" aria-label={name} />
        </Range.Track>
      </Range.Control>
    </Range.Root>
  );
}
