import { z } from 'zod';

export const frontendBatchId = z.string().min(1);
