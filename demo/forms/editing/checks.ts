/*
 * Holds the checks that the editing routes share. The finders narrow findTemplate step by step,
 * first to those who may edit and then to templates that may still change; the readers return a
 * value of the right type or end the request with 400.
 */
import type { FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { canEdit, findTemplate } from '../access.ts';
import { formsOf } from '../state.ts';
import type { Template } from '../template.ts';

const MAX_TEXT = 255;

/** The template of `:form`, for its owner and its editors. */
export function findOwnTemplate(request: FastifyRequest): Template {
  const template = findTemplate(request);
  return canEdit(template, request.person) ? template : refuse(403);
}

/** The same, while its pages and its process may still change. */
export function findEditableTemplate(request: FastifyRequest): Template {
  // Even the owner gets 403 once isEditable says no.
  const template = findOwnTemplate(request);
  return formsOf(request.installation).isEditable(template) ? template : refuse(403);
}

/**
 * An empty text passes, so a caller that needs words must check for them.
 */
export function readText(text: unknown): string {
  return typeof text === 'string' && text.length <= MAX_TEXT ? text : refuse(400);
}

export function readFlag(flag: unknown): boolean {
  return typeof flag === 'boolean' ? flag : refuse(400);
}

/**
 * Only the list itself is checked. The type of its entries is the caller's claim, and their fields
 * need checks of their own.
 */
export function readList<T>(list: readonly T[] | undefined): readonly T[] {
  return Array.isArray(list) ? (list as readonly T[]) : refuse(400);
}
