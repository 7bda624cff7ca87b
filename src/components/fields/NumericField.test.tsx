import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { hardware, newHardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { Button } from '../Button';
import { NumericField } from './NumericField';

let formValue: string;

function Form({ start = '' }: { start?: string }) {
  const [value, setValue] = useState(start);
  formValue = value;
  return (
    <>
      <NumericField label="Cost" value={value} onChange={setValue} maxLength={7} />
      <Button label="Take it from the map" onPress={() => setValue('12.5')} />
    </>
  );
}

const field = () => screen.getByLabelText('Cost');
const displayedText = () => field().props.value;

async function open(locale: string, start?: string) {
  hardware.replace({ ...newHardware(), locale });
  await render(<Form start={start} />);
  await fireEvent(field(), 'focus');
}

test.each([
  ['en-US', '1,250', '1250', '1,250'],
  ['en-US', '1250.50', '1250.50', '1,250.50'],
  ['en-US', '1234567', '1234567', '1,234,567'],
  ['es-ES', '12,5', '12.5', '12.5'],
  ['es-ES', '1.250', '1250', '1,250'],
  ['fr-FR', '12,125', '12.125', '12.125'],
  ['pt-BR', '1250,5', '1250.5', '1,250.5'],
  ['pt-BR', '1,2,5', '1,2,5', '1,2,5'],
])(
  'on a device with the locale %s, the text "%s" stays as typed and means %s',
  async (locale, typed, amount, textAfterBlur) => {
    await open(locale);
    for (let end = 1; end <= typed.length; end += 1) {
      await fireEvent.changeText(field(), typed.slice(0, end));
      expect(displayedText()).toBe(typed.slice(0, end));
    }
    expect(formValue).toBe(amount);
    await fireEvent(field(), 'blur');
    expect([displayedText(), formValue]).toEqual([textAfterBlur, amount]);
  },
);

test('a focused amount has no commas between thousands, and uses the decimal sign of the device', async () => {
  await open('es-ES', '1300.5');
  expect(displayedText()).toBe('1300,5');
  await fireEvent.changeText(field(), '1200,5');
  expect(formValue).toBe('1200.5');
  await fireEvent.press(screen.getByRole('button'));
  expect([displayedText(), formValue]).toEqual(['12,5', '12.5']);
  await fireEvent(field(), 'blur');
  expect(displayedText()).toBe('12.5');
});

test('an amount is shown completely if its commas make it longer than maxLength', async () => {
  await open('en-US', '1234567');
  expect(field().props.maxLength).toBe(7);
  await fireEvent(field(), 'blur');
  expect([displayedText(), field().props.maxLength]).toEqual(['1,234,567', undefined]);
});
