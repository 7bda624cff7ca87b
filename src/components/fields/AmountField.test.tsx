import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { hardware, newHardware } from '../../../tests/helpers/hardware';
import { Button } from '../Button';
import { AmountField } from './AmountField';

let held: string;

function Form({ start = '' }: { start?: string }) {
  const [value, setValue] = useState(start);
  held = value;
  return (
    <>
      <AmountField label="Cost" value={value} onChange={setValue} maxLength={7} />
      <Button label="Take it from the map" onPress={() => setValue('12.5')} />
    </>
  );
}

const field = () => screen.getByLabelText('Cost');
const shown = () => field().props.value;

async function open(locale: string, start?: string) {
  hardware.use({ ...newHardware(), locale });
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
  'on a device set to %s, "%s" is shown as typed and means %s',
  async (locale, typed, amount, left) => {
    await open(locale);
    for (let end = 1; end <= typed.length; end += 1) {
      await fireEvent.changeText(field(), typed.slice(0, end));
      expect(shown()).toBe(typed.slice(0, end));
    }
    expect(held).toBe(amount);
    await fireEvent(field(), 'blur');
    expect([shown(), held]).toEqual([left, amount]);
  },
);

test('an amount is corrected in plain digits, with the sign of the device', async () => {
  await open('es-ES', '1300.5');
  expect(shown()).toBe('1300,5');
  await fireEvent.changeText(field(), '1200,5');
  expect(held).toBe('1200.5');
  await fireEvent.press(screen.getByRole('button'));
  expect([shown(), held]).toEqual(['12,5', '12.5']);
  await fireEvent(field(), 'blur');
  expect(shown()).toBe('12.5');
});

test('an amount that the commas make longer than the field takes is shown whole', async () => {
  await open('en-US', '1234567');
  expect(field().props.maxLength).toBe(7);
  await fireEvent(field(), 'blur');
  expect([shown(), field().props.maxLength]).toEqual(['1,234,567', undefined]);
});
